/*
 * Mounts the export settings form against a stubbed service that remembers what is posted, then
 * drives it through its aria labels and button texts. Each test calls openForm for a fresh record
 * and fresh helpers. The first test follows a group and its parts through three saves, and the
 * second covers the texts shown for unfamiliar values and the naming row.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { EssayExportConfig } from '@/api/preferences/exportConfigs'
import { stubService } from '@/testSupport'
import ExportSettings from './ExportSettings.vue'

const item = (field: string, name: string, enable = true) => ({ field, name, enable })

/**
 * The entries contradict their parts on purpose: 详细点评 is off although both its parts are on, and
 * 巩固练习 is on although it has no parts. Loading must turn this into on and off. The form has no use
 * for `later`, which must still come back unchanged in a save.
 */
const stored = {
  exportFileStyle: 0,
  exportItemList: [item('c', '详细点评', false), item('p', '总评'), item('practice', '巩固练习')],
  detailCommentItemList: [item('advice', '建议'), item('question', '提问')],
  practiceItemList: null,
  later: 7,
}

async function openForm(reply: object = stored) {
  let record: unknown = reply
  const calls = stubService(({ method, body }) => {
    // A save replaces the record, so the reply to it, and to any later read, holds what was
    // posted.
    if (method === 'POST') record = body
    return { code: 200, data: record }
  })
  const view = mount(ExportSettings)
  await flushPromises()
  return {
    view,
    /** What a row shows; undefined if there is no such row. */
    row(title: string) {
      // A row's label has the form "title：value", so a value that itself held a full-width colon
      // would be cut short here.
      const value = view.find(`button[aria-label^="${title}："]`)
      return value.exists() ? value.attributes('aria-label')!.split('：')[1] : undefined
    },
    isOn: (name: string) =>
      view.get(`[aria-label="${name}"]`).attributes('aria-checked') === 'true',
    async tap(selector: string) {
      await view.get(selector).trigger('click')
      await flushPromises()
    },
    saved: () =>
      calls.filter(({ method }) => method === 'POST').map(({ body }) => body as EssayExportConfig),
  }
}

it('switches a group with all its parts, in one save', async () => {
  const { view, isOn, tap, saved } = await openForm()
  // The entries are corrected on loading without a save: the list of posts is still empty.
  expect([isOn('详细点评'), isOn('巩固练习'), saved()]).toEqual([true, false, []])

  await tap('[aria-label="详细点评"]')
  expect(saved()).toHaveLength(1)
  // `studentInfoStyle` isn't in the stored record, so the form must have filled in 0, while the
  // missing practice list stays null.
  expect(saved()[0]).toMatchObject({ later: 7, studentInfoStyle: 0, practiceItemList: null })
  expect(saved()[0].detailCommentItemList!.map(({ enable }) => enable)).toEqual([false, false])

  const link = view.findAll('button').find((button) => button.text() === '点击展开设置详细点评项')!
  await link.trigger('click')
  await flushPromises()
  // Both parts are off by now. One part switched on is enough to turn the entry on, and switching
  // that same part off leaves none, so the entry goes off again.
  await tap('[aria-label="提问"]')
  expect(isOn('详细点评')).toBe(true)
  await tap('[aria-label="提问"]')
  expect(isOn('详细点评')).toBe(false)
  // The first entry is 详细点评. The three values differ only because each post holds its own state of
  // the record; one shared object would show the last value three times.
  expect(saved().map(({ exportItemList }) => exportItemList[0].enable)).toEqual([
    false,
    true,
    false,
  ])
})

it('shows values that it does not know, and a name only where there are several files', async () => {
  const { view, row, tap } = await openForm({
    ...stored,
    exportSortType: 5,
    exportNameStyle: 7,
    polishCompareStyle: 2,
    answerImgStyle: 1,
  })
  // None of 5, 7 and 2 is among the choices. The rows then show the choices with the values 1, 0
  // and 1. PDF旁批排版 has a known value and shows its short label, and 学生信息展现方式 isn't in the record
  // at all.
  const titles = ['批量导出顺序', '文档命名方式', '原文对比样式', 'PDF旁批排版', '学生信息展现方式']
  const shown = ['学号小到大', '学生姓名+作文题目', '分栏对比', '文字视图', '正文']
  expect(titles.map(row)).toEqual(shown)

  const [separate, merged] = ['每篇单独', '多篇合并'].map((label) =>
    view.findAll('button').find((button) => button.text().startsWith(label))!,
  )
  await merged.trigger('click')
  expect(row('文档命名方式')).toBeUndefined()
  await separate.trigger('click')
  await tap('button[aria-label^="文档命名方式："]')
  // The list gives an example for each naming, whichever is chosen. This one belongs to value 1:
  // its pattern 学号_姓名 becomes 001_李明, followed by the sample title for essays.
  expect(view.text()).toContain('示例:001_李明_《猜猜我是谁》.pdf')
})
