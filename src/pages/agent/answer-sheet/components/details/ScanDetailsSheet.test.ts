/*
 * Mounts the details sheet with two classes and walks through one long story of corrections, in
 * which each step builds on the state left by the last. Taps go through the rendered buttons and
 * tabs, questions are answered through the shared dialogs, and the promise of the save is held
 * open to look at the sheet meanwhile.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { ClassRecord } from '@/api/classes/classes'
import { dialogs } from '@/platform/dialogs'
import { rosterOf } from '@/pages/agent/answer-sheet/roster'
import { recognizedCard, type ScannedCard } from '@/pages/agent/answer-sheet/scannedCards'
import { sheetExamOf } from '@/pages/agent/answer-sheet/sheetExam'
import ScanDetailsSheet from './ScanDetailsSheet.vue'

const roster = [
  ...rosterOf('1', [
    { id: '10', studentNo: '1', name: '王一' },
    { id: '20', studentNo: '2', name: '李二' },
  ]),
  ...rosterOf('2', [{ id: '30', studentNo: '3', name: '张三' }]),
]
const cards = roster.map((pupil, place): ScannedCard => ({
  ...recognizedCard({ score: 80, answers: { '1': 'A', '2': 'A' } }, pupil, place),
  state: 'filed',
  id: String(place + 1),
}))

it('asks before corrections are lost, also when another pupil or class is tapped', async () => {
  // Set when correct is called, so the save stays pending until the test itself ends it.
  let finishSaving!: () => void
  const correct = vi.fn(() => new Promise<void>((resolve) => (finishSaving = resolve)))
  const sheet = mount(ScanDetailsSheet, {
    props: {
      show: true,
      exam: sheetExamOf({ id: '1', blocks: [{ count: 2 }] }),
      roster,
      classList: ['1', '2'].map((id) => ({ id, name: `${id}班` }) as ClassRecord),
      scannedList: cards,
      correct,
    },
    global: { stubs: { teleport: true } },
  })
  await flushPromises()
  const tap = async (name: string) => {
    // Matches the start of the label, or of the text where there is no label, so a name is enough
    // although more may follow it.
    const found = sheet
      .findAll('button, [role=tab]')
      .find((button) => (button.attributes('aria-label') ?? button.text()).startsWith(name))!
    await found.trigger('click')
    await flushPromises()
  }
  const answer = async (choice: 'confirmed' | 'refused') => {
    // Exactly one question may be open, so a tap that asks twice or not at all fails here.
    expect(dialogs.modals).toHaveLength(1)
    dialogs.modals[0].answer(choice)
    await flushPromises()
  }
  const shown = () => sheet.find('.card-details h3').text()

  await tap('王一')
  await tap('修正')
  await tap('第 1 题 B')
  // One answer is soon corrected again.
  await tap('李二')
  // The draft differs from the card in one answer, and a question needs more than one, so the tap
  // moves on at once.
  expect([shown(), dialogs.modals]).toEqual(['李二 2', []])

  await tap('修正')
  await tap('第 1 题 B')
  await tap('第 2 题 B')
  // Two answers differ now, so each way out asks; a refusal must leave the draft whole for the
  // next round.
  for (const elsewhere of ['王一', '2班', '关闭']) {
    await tap(elsewhere)
    await answer('refused')
  }
  expect([shown(), sheet.emitted('update:show')]).toEqual(['李二 2', undefined])
  await tap('保存')
  // While the save is pending, these taps neither leave the pupil nor open a question.
  for (const elsewhere of ['王一', '2班', '关闭']) await tap(elsewhere)
  expect([shown(), sheet.emitted('update:show'), dialogs.modals]).toEqual(['李二 2', undefined, []])
  finishSaving()
  await flushPromises()
  expect(correct).toHaveBeenCalledWith(cards[1], { '1': 'B', '2': 'B' })
  expect(sheet.emitted('updated')).toHaveLength(1)

  // The finished save has dropped the draft, so nothing is asked any more.
  await tap('2班')
  await tap('张三')
  expect(sheet.emitted('classChange')).toEqual([['2']])
  expect(sheet.emitted('studentSelect')!.at(-1)).toEqual([cards[2]])
  await tap('关闭')
  expect(sheet.emitted('update:show')).toEqual([[false]])
})
