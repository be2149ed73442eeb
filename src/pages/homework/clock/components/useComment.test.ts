import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, nextTick } from 'vue'
import { hasLayer } from '@/platform/pages/backButton'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import { useComment } from './useComment'

it('asks about words only, until they may have been sent, and keeps the marks of a colleague', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let isOffline = true
  const calls = stubService(() => {
    if (isOffline) throw new Error('offline')
    return { code: 200 }
  })
  await openTestPage('/pages/homework/clock/index')
  const uploader = {
    setup(_: unknown, { expose }: { expose: (fields: object) => void }) {
      expose({ isComplete: () => true, isPending: () => false })
      return () => null
    },
  }
  let comment!: ReturnType<typeof useComment>
  mount(
    {
      setup: () => ((comment = useComment('1', '点评失败')), () => h(uploader, { ref: 'fields' })),
    },
    { global: { provide: { [pageKey as symbol]: topPage() } } },
  )
  const asks = async () => (await nextTick(), hasLayer())
  const sending = {
    refresh: () => comment.showMarks({ score: 'A+', isExcellent: true }),
    commented: () => ({ ids: ['1'], wasExcellent: comment.form.value!.former.isExcellent }),
    accepted: () => {},
    reload: () => {},
  }

  await comment.showMarks({ score: 'B', isExcellent: false })
  comment.form.value!.score = 'A'
  expect(await asks()).toBe(false)
  await comment.showMarks({ score: 'C', isExcellent: false })
  expect(comment.form.value).toMatchObject({ score: 'A', former: { score: 'C' } })
  comment.form.value!.score = 'C'
  expect(await asks()).toBe(false)
  comment.form.value!.text = '读得真好'
  expect(await asks()).toBe(true)

  await comment.send(sending)
  expect(await asks()).toBe(false)
  isOffline = false
  await comment.send(sending)
  expect(calls.at(-1)!.body).toMatchObject({ score: 'A+', isExcellent: true })
  expect(await asks()).toBe(false)
})
