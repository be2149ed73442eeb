/*
 * Exercises the checks around the score table: unknown names, imports, pupils missing from an
 * import, and scores above the full score. `open` wires the composable to a form and to mocked
 * popups, so the tests see which popup would open and with what. Questions go through the shared
 * dialogs: a test starts an action without awaiting it, answers, and only then awaits it, since
 * the action waits for the answer.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { useScoreTable } from './useScoreTable'

/** A table with these pupils; those without an id are unknown to the class. */
function open(rows: Array<[name: string, studentId: string | null]> = []) {
  const form = ref({ ...newSheetForm(), classId: '1', step: 2 })
  form.value.rows = rows.map(([name, studentId]) => ({
    ...newRow({ studentId, name, studentNo: '' }, form.value),
    scores: { 语文: 90, 数学: 80 },
  }))
  // `showHighScores` resolves at once, which counts as having looked at the scores.
  const popups = {
    offerPupils: vi.fn(),
    editRow: vi.fn(),
    showHighScores: vi.fn(() => Promise.resolve()),
  }
  const run = async (action: () => Promise<unknown>) => void (await action())
  return { form, ...popups, table: useScoreTable(form, { ...popups, run }) }
}

/**
 * Answers the question in front, then waits so that its effects, or a following question, are
 * there.
 */
const answer = async (choice: 'confirmed' | 'refused' | 'deleted') => {
  dialogs.modals[0].answer(choice)
  await flushPromises()
}

it('leads to the pupils with unknown names, or removes those of other classes', async () => {
  const { form, table, editRow } = open([
    ['学生1', '7'],
    ['学生2', null],
    ['学生3', null],
  ])
  // Two rows have no id, but only one can be removed: 学生3 is a name on the roster, 学生2 is not.
  const roster = [{ id: '9', name: '学生3' }]
  const checking = table.checkNames(roster)
  expect(dialogs.modals[0]).toMatchObject({
    content: expect.stringContaining('2名学生不在班级名单，家长看不到'),
    deleteText: '移除这1名学生',
  })
  await answer('confirmed')
  // False stops the teacher here, and the editor opens on the first unknown row.
  expect(await checking).toBe(false)
  expect(editRow).toHaveBeenCalledWith(form.value.rows[1])

  const removing = table.checkNames(roster)
  await answer('deleted')
  expect(form.value.rows.map(({ name }) => name)).toEqual(['学生1', '学生3'])
  // With 学生2 gone, the question returns for 学生3 without a delete button. Refusing it lets her go
  // on.
  expect(dialogs.modals[0]).toMatchObject({ deleteText: undefined })
  await answer('refused')
  expect(await removing).toBe(true)
})

it('offers nobody as missing whose name may have been misread', async () => {
  const roster = ['唐欣怡', '王小明', '李想'].map((name, id) => ({ id, name }))
  stubService(() => ({ code: 200, data: roster }))
  const { form, table, offerPupils } = open([['王小明', '1']])
  const items = [{ subject: '语文', score: '95.00' }]
  const take = (...names: string[]) =>
    table.take({
      method: 'camera',
      subjects: [{ subject: '语文' }],
      records: names.map((studentName) => ({ studentName, items })),
    })

  const refused = take('王小明')
  expect(dialogs.modals[0].content).toContain('已录入的1名学生会被覆盖')
  await answer('refused')
  await refused
  expect(form.value).toMatchObject({ step: 2, rows: [{ scores: { 语文: 90 } }] })

  // 唐欣宜 differs from 唐欣怡 on the roster by one character and gets no id. Offering 唐欣怡 as missing
  // could add the same pupil twice, so no offer is made.
  const taking = take('王小明', '唐欣宜')
  await answer('confirmed')
  await taking
  expect(form.value.rows.map(({ studentId }) => studentId)).toEqual(['1', null])
  expect(dialogs.toast?.text).toBe('识别成功，共2条，1条不在班级名单')
  expect(offerPupils).not.toHaveBeenCalled()

  // Those who are missing are marked, unless only a few have written the exam.
  for (const names of [['王小明', '李想'], ['王小明']]) {
    const corrected = take(...names)
    await answer('confirmed')
    await corrected
  }
  // Two of three pupils present pass true, one of three passes false.
  expect(offerPupils.mock.calls).toEqual([[true], [false]])
})

it('offers those who are missing in a file as soon as all names are known, once', async () => {
  const roster = ['唐欣怡', '王小明', '李想'].map((name, id) => ({ id: `${id}`, name }))
  stubService(() => ({ code: 200, data: roster }))
  const { form, table, offerPupils } = open([['旁听生', null]])
  // Even a row without any score counts in the question about replacing the table.
  form.value.rows[0].scores = {}
  const take = async (...names: string[]) => {
    const records = names.map((studentName) => ({ studentName }))
    const taking = table.take({ method: 'excel', subjects: [], records })
    expect(dialogs.modals[0].content).toContain('已录入的1名学生会被覆盖')
    await answer('confirmed')
    await taking
    // Too early: 唐欣宜 still belongs to nobody. Renaming her and calling `findOwners` gives the row
    // its id.
    expect(table.offerMissing(roster)).toBe(false)
    form.value.rows[0].name = '唐欣怡'
    await table.findOwners()
  }
  await take('唐欣宜', '王小明')
  // Without a roster nothing is offered, and the one offer is not used up: the next call with a
  // roster still returns true, the one after it false.
  expect(table.offerMissing()).toBe(false)
  expect(offerPupils).not.toHaveBeenCalled()
  expect([table.offerMissing(roster), table.offerMissing(roster)]).toEqual([true, false])
  expect(offerPupils).toHaveBeenCalledExactlyOnceWith(false)

  form.value.rows = [newRow({ studentId: null, name: '旁听生', studentNo: '' }, form.value)]
  // This file names all three pupils, so nobody was missing from it.
  await take('唐欣宜', '王小明', '李想')
  // Whom she deletes now, she deletes on purpose.
  form.value.rows.pop()
  expect(table.offerMissing(roster)).toBe(false)
})

it('asks about a score above the full score until she has looked at it, the highest first', async () => {
  const { form, table, showHighScores } = open([
    ['甲', '1'],
    ['乙', '2'],
  ])
  const [first, second] = form.value.rows
  first.scores.语文 = 119
  second.scores.数学 = 985
  // She goes on to correct one of them.
  showHighScores.mockReturnValueOnce(new Promise(() => {}))
  void table.checkScores()
  second.scores.数学 = 98.5
  await table.checkScores()
  // 119 was looked at in the check before, so this one shows nothing.
  await table.checkScores()
  second.scores.语文 = 101
  await table.checkScores()
  const shown = showHighScores.mock.calls.map(([scores]: unknown[]) =>
    (scores as Array<{ score: number }>).map(({ score }) => score),
  )
  // 985 and 119 come first. After the correction to 98.5 only 119 is left, and later only the new
  // 101 is shown, though 119 is still in the table.
  expect(shown).toEqual([[985, 119], [119], [101]])
})
