import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, nextTick } from 'vue'
import { hasLayer } from '@/platform/pages/backButton'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import { useComment } from './useComment'

it('is unsaved until the service has it, or may have it, and keeps a mark that was chosen meanwhile', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let isOffline = true
  stubService(() => {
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
    { setup: () => ((comment = useComment('点评失败')), () => h(uploader, { ref: 'fields' })) },
    { global: { provide: { [pageKey as symbol]: topPage() } } },
  )
  const asks = async () => (await nextTick(), hasLayer())

  comment.showMarks({ score: 'B', isExcellent: false })
  expect(await asks()).toBe(false)
  comment.form.value.score = 'A'
  comment.showMarks({ score: 'C', isExcellent: false })
  expect([comment.form.value.score, await asks()]).toEqual(['A', true])

  await comment.send({ ids: ['1'] }, () => {})
  expect(await asks()).toBe(false)
  comment.form.value.text = '读得真好'
  expect(await asks()).toBe(true)
  isOffline = false
  await comment.send({ ids: ['1'] }, comment.clear)
  expect([comment.form.value, await asks()]).toMatchObject([{ score: 'A', text: '' }, false])
})
