/*
 * Runs useComment inside a bare component on a test page and follows one comment from a mark to
 * words, a failed send and an accepted one. After each step, asks() waits for Vue to update and
 * reads hasLayer(), which tells whether going back is held up. The stubbed service fails as long
 * as isOffline is true.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, nextTick } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { hasLayer } from '@/platform/pages/backButton'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import { useComment } from './useComment'

it('asks about words only, until they may have been sent', async () => {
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
  const send = () => comment.send({ ids: ['1'], wasExcellent: false }, () => {})

  await comment.begin({ score: 'B', isExcellent: false })
  comment.form.value!.score = 'A'
  expect(await asks()).toBe(false)
  comment.form.value!.text = '读得真好'
  expect(await asks()).toBe(true)

  // This send fails, but its request may have arrived, so nothing is asked although the words are
  // unsent for all the app knows.
  await send()
  expect(await asks()).toBe(false)
  isOffline = false
  // Not awaited yet, because the send stays open until the dialog below is answered.
  const again = send()
  await flushPromises()
  dialogs.modals.at(-1)!.answer('refused')
  await again
  expect(calls.at(-1)!.body).toMatchObject({ score: 'A', isExcellent: false })
  expect(await asks()).toBe(false)
})
