import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import MissingScores from './MissingScores.vue'
import RowEditor from './RowEditor.vue'
import ScoreTable from './ScoreTable.vue'

it('keeps only saved changes of a pupil, also when the next one is opened from the missing', async () => {
  const form = newSheetForm()
  const pupil = (name: string) => newRow({ studentId: null, name, studentNo: '' }, form)
  form.rows = [pupil('王小明'), pupil('李小红')]
  const table = mount(ScoreTable, { props: { modelValue: form } })
  const { rows } = table.props('modelValue')
  const missing = table.getComponent(MissingScores)
  const edit = async (at: number, name: string) => {
    missing.vm.$emit('edit', rows[at])
    await table.vm.$nextTick()
    // How many are missing stays in sight.
    expect(missing.get('.missing').text()).toBe('未录入：2')
    await table.get('#row-name').setValue(name)
    await table.get('#row-score-0').setValue('95')
  }
  const stored = () => rows.map(({ name, scores }) => [name, scores.语文])

  await edit(0, '王小强')
  await edit(1, '李小兰')
  expect(stored()).toEqual([
    ['王小明', null],
    ['李小兰', 95],
  ])
  await table.getComponent(RowEditor).get('form').trigger('submit')
  expect(stored()[1]).toEqual(['李小兰', 95])
})
