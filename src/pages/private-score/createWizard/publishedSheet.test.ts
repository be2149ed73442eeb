import { expect, it } from 'vitest'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { stubService } from '@/testSupport'
import { deepClone } from '@/utils/deepClone'
import { reloadPublished } from './publishedSheet'

it.each([
  ['the class has a new list', [], '2'],
  ['he has left, and another has his name', [{ studentId: '1', studentName: '王小明' }], '1'],
])('finds the pupil whose id is on the list no more: %s', async (_, records, owner) => {
  const opened = { ...newSheetForm(), sheetId: '5', classId: '7' }
  opened.rows = [newRow({ studentId: '1', name: '王小明', studentNo: '' }, opened)]
  const sheet = { sheetVO: { id: 5, classId: 7 }, subjects: [], records }
  stubService(({ path }) => ({
    code: 200,
    data: path.includes('/sheet/') ? sheet : [{ id: 2, name: '王小明' }],
  }))
  const form = deepClone(opened)
  await reloadPublished(opened, form)
  expect(form.rows[0].studentId).toBe(owner)
})
