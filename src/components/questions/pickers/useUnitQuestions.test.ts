/*
 * Runs `useUnitQuestions` against a stubbed service whose replies name the grade, semester and
 * unit they were asked for, so an id shows which request filled the list. Each test gets its own
 * calls and effect scope from `start`, then drives `load`, `begin` or `choose` and reads the
 * reactive results. The cases cover replies that arrive out of order, a question chosen earlier, a
 * failed request and a repeated load.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import type { EssayQuestion } from '@/api/questions/questions'
import { stubService, type ServiceCall } from '@/testSupport'
import { useUnitQuestions } from './useUnitQuestions'

const grades = [
  { grade: 'GRADE_3', gradeName: '三年级' },
  { grade: 'GRADE_4', gradeName: '四年级' },
  { grade: 'SENIOR', gradeName: '高一' },
]

/** The textbooks, with one question in each unit, named after its position. */
function textbooks({ path, body }: ServiceCall) {
  const { grade, semester, unit } = (body ?? {}) as Record<string, string>
  if (path.endsWith('grades')) return grades
  if (path.endsWith('semesterByGrade')) return grade === 'SENIOR' ? [] : ['上册', '下册']
  if (path.endsWith('unitListBySemester')) return grade === 'SENIOR' ? [] : ['一单元', '二单元']
  // For senior high both semester and unit are '', so the trim leaves just 'SENIOR'.
  return [{ id: `${grade} ${semester} ${unit}`.trim() }]
}

/**
 * The composable calls `onScopeDispose`, so it runs inside a scope, which is stopped when the test
 * ends.
 */
function start(answer: (call: ServiceCall) => unknown) {
  const calls = stubService(async (call) => ({ code: 200, data: await answer(call) }))
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  return { calls, ...scope.run(useUnitQuestions)! }
}

it('shows the questions of the latest choice, whichever reply comes last', async () => {
  let cancel = () => {}
  const { offered, selected, status, load, choose } = start(async (call) => {
    const { unit } = (call.body ?? {}) as { unit?: string }
    // Holds back the replies for the second unit until the test calls `cancel`.
    if (unit === '二单元') await new Promise<void>((resolve) => (cancel = resolve))
    return textbooks(call)
  })
  await load()
  expect(selected.value?.id).toBe('GRADE_3 上册 一单元')

  // Not awaited, because its reply is still held while the next choice loads completely. When
  // `cancel` lets it through, it must change nothing.
  void choose({ unit: '二单元' })
  await flushPromises()
  await choose({ gradeName: '高一' })
  cancel()
  await flushPromises()
  expect(offered).toMatchObject({ semesters: [], units: [], questions: [{ id: 'SENIOR' }] })
  expect([status.value, selected.value?.id]).toEqual(['loaded', 'SENIOR'])

  await choose({ gradeName: '四年级' })
  expect(selected.value?.id).toBe('GRADE_4 上册 一单元')
})

it('begins with the choice, where it stands, until she turns to another unit', async () => {
  const { chosen, selected, begin, choose } = start(textbooks)
  const choice = { id: 'GRADE_4 下册 二单元', grade: 'GRADE_4', semester: '下册', unit: '二单元' }
  await begin(choice as EssayQuestion)
  expect(chosen).toEqual({ gradeName: '四年级', semester: '下册', unit: '二单元' })
  expect(selected.value).toEqual({ id: choice.id })
  await choose({ semester: '上册' })
  expect(selected.value?.id).toBe('GRADE_4 上册 二单元')

  // The volume isn't known, and this isn't it: nothing else takes its place.
  await begin({ ...choice, semester: undefined } as EssayQuestion)
  // The volume stays at 上册 from the step before. The list for it lacks the wanted id, so the
  // wanted question itself is selected.
  expect([chosen.semester, selected.value?.id]).toEqual(['上册', choice.id])
})

it('does not show a failed load as an empty unit', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let isOffline = true
  const { calls, offered, status, load } = start((call) => {
    if (isOffline && call.path.endsWith('unitListBySemester')) throw new Error('offline')
    return textbooks(call)
  })
  await load()
  expect(status.value).toBe('failed')
  // Grades, semesters and units were asked for; the failure at the units stops the load before the
  // questions.
  expect(calls).toHaveLength(3)
  isOffline = false
  await load()
  expect(status.value).toBe('loaded')
  expect(offered.questions).toHaveLength(1)
})

it('begins with the first question after each load', async () => {
  const { offered, selected, load } = start((call) =>
    call.path.endsWith('unitQuestion') ? [{ id: '1' }, { id: '2' }] : textbooks(call),
  )
  await load()
  // A selection made by hand is not kept: without a wanted question, a load selects the first one.
  selected.value = offered.questions[1]
  await load()
  expect(selected.value?.id).toBe('1')
})
