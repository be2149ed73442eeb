/*
 * Drives the score table through its row editor and compares the rows of the form before and after
 * saving or cancelling. `open` mounts the table with a stubbed roster, `edit` types into one row
 * without submitting, and `stored` reads back id, name and 语文 score. Because `edit` leaves the
 * editor open, each test decides itself whether to submit, cancel, choose a pupil or replace the
 * rows.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { findPupils } from '@/pages/private-score/rules/rowPupils'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { stubService } from '@/testSupport'
import MissingScores from './MissingScores.vue'
import RowEditor from './RowEditor.vue'
import ScoreTable from './ScoreTable.vue'
import UnknownPupil from './UnknownPupil.vue'

/**
 * Renders its slot unconditionally, so the rows' text can be searched without a real screen.
 */
const NearScreen = defineComponent(
  (_, { slots }) =>
    () =>
      h('div', slots.default?.()),
)

/** The table of a class with these pupils on its roster. */
function open(roster: string[], rows: string[]) {
  // Ids are positions on the roster counted from 1, so 王梓涵 as the second name gets '2'.
  const pupils = roster.map((name, index) => ({ id: `${index + 1}`, name }))
  stubService(() => ({ code: 200, data: pupils }))
  const form = { ...newSheetForm(), classId: '9' }
  form.rows = rows.map((name) => newRow({ studentId: null, name, studentNo: '' }, form))
  // The table must hang in the document, or `document.activeElement` in `edit` could not be its
  // input. `onChanged` looks the pupils up again, which is how corrected names get their ids.
  const table = mount(ScoreTable, {
    props: { modelValue: form, onChanged: () => void findPupils(table.props('modelValue')) },
    attachTo: document.body,
    global: { stubs: { NearScreen } },
  })
  return {
    table,
    stored: () =>
      table
        .props('modelValue')
        .rows.map(({ studentId, name, scores }) => [studentId, name, scores.语文]),
    // Needs a table in which two rows lack a score, since the text 未录入：2 is fixed here.
    edit: async (at: number, name: string, score: string) => {
      const missing = table.getComponent(MissingScores)
      missing.vm.$emit('edit', table.props('modelValue').rows[at])
      await table.vm.$nextTick()
      expect(document.activeElement?.id).toBe('row-score-0')
      // How many are missing stays in sight.
      expect(missing.get('.missing').text()).toBe('未录入：2')
      await table.get('#row-name').setValue(name)
      await table.get('#row-score-0').setValue(score)
    },
  }
}

it('puts back only what is cancelled, not what was typed before the next pupil', async () => {
  const { table, edit, stored } = open([], ['王小明', '李小红'])
  // The trailing space and the unfinished '95.' are typed on purpose: the row holds 王小强 and 95.
  // Going on to row 1 without submitting keeps them.
  await edit(0, '王小强 ', '95.')
  await edit(1, '李小兰', '88')
  expect(stored()).toEqual([
    [null, '王小强', 95],
    [null, '李小兰', 88],
  ])
  // The first footer button cancels. Only row 1, which is being edited, falls back to its old name
  // and empty score.
  await table.getComponent(RowEditor).get('footer button').trigger('click')
  expect(stored()[1]).toEqual([null, '李小红', null])
})

it('says which row is nobody’s, until its name is corrected', async () => {
  const { table, edit, stored } = open(['李小红', '王梓涵'], ['王梓函', '李晓红'])
  // Splitting by the warning gives one piece more than there are warnings, hence the minus one.
  const unknown = () => table.text().split('不在班级名单，家长看不到').length - 1
  expect(unknown()).toBe(2)
  await edit(0, '王梓涵', '95')
  await table.getComponent(RowEditor).get('form').trigger('submit')
  await flushPromises()
  expect(stored()).toEqual([
    ['2', '王梓涵', 95],
    [null, '李晓红', null],
  ])
  expect(unknown()).toBe(1)
})

// Each case gives the button, the first row, its scores and the number of rows left. Saving merges
// the two rows: 95 comes from the edited one, 80 from the one that already had id '1'.
it.each([
  ['取消', ['1', '张伟', null], { 语文: null, 数学: 80 }, 2],
  ['保存', ['1', '张伟', 95], { 语文: 95, 数学: 80 }, 1],
])('gives a row to the pupil who is chosen for it once it is saved: %s', async (...expected) => {
  const [button, first, scores, count] = expected
  const { table, edit, stored } = open(['张伟', '张伟'], ['张伟', '张伟'])
  // Two pupils share the name, so the name alone cannot tell whose row is whose; the first gets
  // its id by hand.
  const [own, read] = table.props('modelValue').rows
  Object.assign(own, { studentId: '1', scores: { 语文: null, 数学: 80 } })
  await edit(1, '张伟', '95')
  const editor = table.getComponent(RowEditor)
  await editor.getComponent(UnknownPupil).vm.$emit('choose', { id: '1', name: '张伟' })
  // Choosing alone merges nothing yet: both rows stay until the editor is submitted.
  expect(stored()).toHaveLength(2)
  expect(editor.text()).not.toContain('不在班级名单')
  const [cancel] = editor.findAll('footer button')
  await (button === '取消' ? cancel.trigger('click') : editor.get('form').trigger('submit'))
  expect(stored()[0]).toEqual(first)
  expect(table.props('modelValue').rows[0].scores).toEqual(scores)
  expect(stored()).toHaveLength(count)
  expect(read.name).toBe('张伟')
})

it('gives a wrongly chosen pupil his own scores back as soon as the name is corrected', async () => {
  // 王小名 is on no roster. The row is first given to 王小红, then renamed to 王小明, so its 81 must end up
  // beside his 70, while 王小红 keeps 88 and no 数学 score.
  const { table } = open(['王小红', '王小明'], ['王小红', '王小明', '王小名'])
  const { rows } = table.props('modelValue')
  Object.assign(rows[0], { studentId: '1', scores: { 语文: 88, 数学: null } })
  Object.assign(rows[1], { studentId: '2', scores: { 语文: 70, 数学: null } })
  rows[2].scores.数学 = 80
  table.getComponent(MissingScores).vm.$emit('edit', rows[2])
  await table.vm.$nextTick()
  const editor = table.getComponent(RowEditor)
  await editor.getComponent(UnknownPupil).vm.$emit('choose', { id: '1', name: '王小红' })
  await editor.get('#row-score-1').setValue('81')
  await editor.get('#row-name').setValue('王小明')
  await editor.get('form').trigger('submit')
  await flushPromises()
  expect(table.props('modelValue').rows).toMatchObject([
    { studentId: '1', name: '王小红', scores: { 语文: 88, 数学: null } },
    { studentId: '2', name: '王小明', scores: { 语文: 70, 数学: 81 } },
  ])
})

it('takes nobody out of a table that has replaced the one with the chosen pupil', async () => {
  const { table, edit, stored } = open(['张伟', '张伟'], ['张伟', '张伟'])
  await edit(1, '张伟', '95')
  const chosen = { id: '1', name: '张伟' }
  await table.getComponent(UnknownPupil).vm.$emit('choose', chosen)
  const form = table.props('modelValue')
  // The rows are replaced while the choice is still pending. The editor must close without
  // merging, or the new row of pupil '1' would be lost or changed.
  form.rows = [newRow({ studentId: '1', name: '张伟', studentNo: '' }, form)]
  await table.vm.$nextTick()
  expect(table.findComponent(RowEditor).exists()).toBe(false)
  expect(stored()).toEqual([['1', '张伟', null]])
})
