/*
 * Checks the switches of the homework export against a service that remembers the last save. A tap
 * sends the whole configuration, with the comment's parts and its entry in the item list kept in
 * agreement.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { HomeworkExportConfig } from '@/api/preferences/exportConfigs'
import { stubService } from '@/testSupport'
import HomeworkExportSettings from './HomeworkExportSettings.vue'

/**
 * The second item is known as the comment by its name alone. Its `enable` is on although no part
 * is, so the form has to show it as off.
 */
const exportItemList = [
  { field: 'pages', name: '原图', enable: true },
  { field: 'x', name: '导出评语', enable: true },
]

async function openForm(stored: unknown) {
  // An object, so that a test can change the next reply through it.
  const service = { stored }
  const calls = stubService(({ method, body }) => {
    if (method === 'POST') service.stored = body
    return { code: 200, data: service.stored }
  })
  const view = mount(HomeworkExportSettings)
  await flushPromises()
  return {
    view,
    service,
    async tap(name: string) {
      await view.get(`[aria-label="${name}"]`).trigger('click')
      await flushPromises()
    },
    saved: () =>
      calls
        .filter(({ method }) => method === 'POST')
        .map(({ body }) => body as HomeworkExportConfig),
  }
}

it('exports the comment while any of its parts is on, and saves both at once', async () => {
  const { view, tap, saved } = await openForm({ exportItemList, later: 7 })
  const comment = view.get('[aria-label="导出评语"]')
  expect([comment.attributes('aria-checked'), saved()]).toEqual(['false', []])

  await tap('导出评语')
  const parts = { commentContent: true, commentWeaknesses: true, commentSuggestion: true }
  expect(saved()).toEqual([expect.objectContaining({ ...parts, exportItemList, later: 7 })])

  const link = view.findAll('button').find((button) => button.text() === '点击展开设置评语项')!
  await link.trigger('click')
  await flushPromises()
  expect(link.text()).toBe('收起评语项')
  for (const part of ['总评', '薄弱点分析', '改进建议']) await tap(part)
  // The first save switches the comment on; the next three switch off one part each, and only the
  // last part takes the comment with it.
  expect(saved().map((config) => config.exportItemList[1].enable)).toEqual([
    true,
    true,
    true,
    false,
  ])
})

it('keeps what a later reply lacks, except for the lists', async () => {
  const { view, service, tap, saved } = await openForm({ exportItemList })
  await tap('导出评语')
  service.stored = {}
  await view.vm.getExportConfig()
  await flushPromises()
  expect(view.find('[aria-label="导出评语"]').exists()).toBe(false)
  await tap('导出分数')
  // The part saved earlier survives the empty reply, but the old list does not.
  expect(saved()[1]).toMatchObject({ score: false, commentContent: true, exportItemList: [] })
})
