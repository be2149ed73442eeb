import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { dialogs } from '@/platform/dialogs'
import { useScoreTable } from './useScoreTable'

it('removes the pupils of other classes, but no namesake, and then only asks about the others', async () => {
  const form = ref({ ...newSheetForm(), classId: '1' })
  form.value.rows = ['7', '8', null, null, null].map((studentId, at) => ({
    ...newRow({ studentId, name: `学生${at}`, studentNo: '' }, form.value),
    scores: { 语文: 90, 数学: at === 1 ? null : 80 },
  }))
  const table = useScoreTable(form, {
    offerPupils: () => {},
    showHighScores: async () => {},
    run: async (action) => void (await action()),
  })
  const warned = table.warn([{ id: '9', name: '学生4' }])
  expect(dialogs.modals[0]).toMatchObject({ deleteText: '移除这2名学生' })
  dialogs.modals[0].answer('deleted')
  await flushPromises()
  expect(form.value.rows.map(({ name }) => name)).toEqual(['学生0', '学生1', '学生4'])
  expect(dialogs.modals[0]).toMatchObject({ title: '发现未录入成绩的学生', deleteText: undefined })
  dialogs.modals[0].answer('confirmed')
  expect(await warned).toBe(true)
})
