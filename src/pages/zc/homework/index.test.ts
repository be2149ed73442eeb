import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { saveMarkedSheet, type ZcCorrectResult } from '@/api/words/wordResults'
import { pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import WordHomework from './index.vue'

const sheet = { correctResult: { userImgAnswerList: [], userWordList: [] } } as unknown

it.each([
  ['', { code: 200 }, 1],
  // All lists load again.
  [', also when the reply to the correction got lost', undefined, 2],
])('shows the score of a sheet that was corrected on any page above%s', async (_, saved, loads) => {
  const scores = { a1: 83, a2: 90 }
  await openTestPage('/pages/zc/homework/index?homeworkId=7')
  const calls = stubService(({ path }) => {
    const answerId = path.split('/').at(-1) as keyof typeof scores
    if (path.includes('/zcScoreStatus/')) {
      return { code: 200, data: { status: 'Corrected', userScore: scores[answerId] } }
    }
    if (path.includes('/saveResult/')) {
      scores[answerId] = 0
      if (saved) return saved
      throw new Error('offline')
    }
    const students = Object.entries(scores).map(([id, userScore]) => ({
      id: `p${id}`,
      answerId: id,
      name: id,
      status: 'Corrected',
      userScore,
    }))
    return { code: 200, data: path.includes('zcSubmitInfo') ? { students } : { id: '7' } }
  })
  const page = mount(WordHomework, {
    global: { provide: { [pageKey as symbol]: stack[0] }, stubs: { teleport: true } },
  })
  await flushPromises()
  const tap = (name: string) =>
    page
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
  await tap('显示分数')
  const shown = () =>
    page.findAll('.pupil-cell [role=img]').map((score) => score.attributes('aria-label'))
  expect(shown()).toEqual(['83分', '90分'])

  await saveMarkedSheet('a1', sheet as ZcCorrectResult).catch(() => {})
  await flushPromises()
  expect(shown()).toEqual(['0分', '90分'])
  expect(calls.filter(({ path }) => path.includes('zcSubmitInfo'))).toHaveLength(loads)
})
