/*
 * Does some work in a sheet with a small form, tries to leave it, then counts the questions in
 * `dialogs.modals` and looks whether the sheet is still open. `openSheet` plays the parent and
 * holds the `show` value that the sheet changes through `update:show`. In `useSheetForm`, typed
 * characters and the names of chosen boxes add up towards a threshold of 5, and the cases lie on
 * both sides of it. The tests share `dialogs`, so questions are answered and notices taken back
 * before a test ends.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { Button } from 'vant'
import { expect, it, onTestFinished } from 'vitest'
import { defineComponent, h, ref, type Component } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { closeTopLayer as pressBack } from '@/platform/pages/backButton'
import { openTestPage } from '@/testSupport'
import { useEditDraft } from '@/utils/page/useEditDraft'
import BottomSheet from './BottomSheet.vue'
import PopupCard from './PopupCard.vue'
import { arePicksWorthAsking } from './useSheetForm'

const pupils = ['小明', '小红', '小刚', '小丽', '小华']
/**
 * Two short inputs, because typed text is counted by field, and a search input, whose text is not
 * counted. The checkboxes have no aria-label, so they are counted by their text.
 */
const fields = [
  h('textarea'),
  h('input', { class: 'rule' }),
  h('input', { class: 'rule' }),
  h('input', { type: 'search' }),
  ...pupils.map((name) => h('button', { role: 'checkbox' }, name)),
]

async function openSheet(view: Component, props: object = {}, content: unknown = fields) {
  await openTestPage('/pages/homework/common/index')
  const isOpen = ref(true)
  // The render function reads `isOpen`, so the sheet really closes once it emits `update:show`.
  // `props` come last, so that a case can add `unsaved`.
  const sheet = mount(() =>
    h(
      view,
      {
        title: '点评',
        isForm: true,
        show: isOpen.value,
        'onUpdate:show': (show: boolean) => (isOpen.value = show),
        ...props,
      },
      {
        default: ({ close }: { close: () => void }) => [
          content,
          h('button', { class: 'cancel', onClick: close }, '取消'),
        ],
      },
    ),
  )
  onTestFinished(() => sheet.unmount())
  await flushPromises()
  const tick = (name: string) =>
    sheet
      .findAll('[role=checkbox]')
      .find((box) => box.text() === name)!
      .trigger('click')
  return { sheet, isOpen, tick }
}

const waysOut = {
  'the cross': (sheet: ReturnType<typeof mount>) => sheet.get('[aria-label=关闭]').trigger('click'),
  'the back button': () => void pressBack(),
  取消: (sheet: ReturnType<typeof mount>) => sheet.get('.cancel').trigger('click'),
}

it.each(
  [BottomSheet, PopupCard].flatMap((view) =>
    Object.entries(waysOut).map(([name, leave]) => ({ view, name, leave })),
  ),
)('asks before typed text is lost by $name, and keeps it', async ({ view, leave }) => {
  const { sheet, isOpen } = await openSheet(view)
  await sheet.get('textarea').setValue('书写工整，继续努力')
  await leave(sheet)
  expect(dialogs.modals).toHaveLength(1)
  dialogs.modals[0].answer('refused')
  await flushPromises()
  expect([isOpen.value, sheet.get('textarea').element.value]).toEqual([true, '书写工整，继续努力'])

  // A refusal uses nothing up: the nine characters still count, so leaving again asks again. Index
  // 0 is the new question, as the refused one has left the list.
  await leave(sheet)
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect([isOpen.value, dialogs.modals]).toEqual([false, []])
})

type Sheet = Awaited<ReturnType<typeof openSheet>>
// The number is how many questions the work should bring. Five ticked names reach 5 and ask, while
// one is too few. Ticking all five twice takes the names out of the set again, which leaves 0.
it.each<[string, number, (sheet: Sheet) => Promise<unknown>, object?]>([
  ['nothing was done', 0, async () => {}],
  ['a tap or two was', 0, ({ tick }) => tick('小明')],
  ['five pupils were ticked', 1, ({ tick }) => Promise.all(pupils.map(tick))],
  [
    'they were ticked and no longer',
    0,
    ({ tick }) => Promise.all([...pupils, ...pupils].map(tick)),
  ],
  [
    'a list was searched',
    0,
    ({ sheet }) => sheet.get('[type=search]').setValue('书写工整，继续努力'),
  ],
  [
    'a text was typed and deleted',
    0,
    async ({ sheet }) => {
      await sheet.get('textarea').setValue('书写工整，继续努力')
      // The count goes from 9 to 9 + 0 - 9 = 0.
      await sheet.get('textarea').setValue('')
    },
  ],
  [
    'a longer text was replaced',
    1,
    async ({ sheet }) => {
      const field = sheet.get('textarea')
      // Set without an input event, so these 16 characters are not counted as the teacher's work.
      // As all of them are selected, `beforeinput` finds that 16 - 16 = 0 stay, and the new text
      // counts as 7.
      field.element.value = '书写工整，但错别字多，请认真订正'
      field.element.select()
      await field.trigger('beforeinput', { inputType: 'insertText' })
      await field.setValue('继续努力，加油')
    },
  ],
  [
    'short texts were deleted and written anew',
    1,
    async ({ sheet }) => {
      for (const field of sheet.findAll('.rule')) {
        ;(field.element as HTMLInputElement).value = '迟到扣分'
        // A deletion is measured from the full length: 0 + 0 - 4 is raised to 0, and the new text
        // then counts as 4. Two fields make 8, which asks. A single count for both would fall to 0
        // at the second deletion and end at 4.
        await field.trigger('beforeinput', { inputType: 'deleteContentBackward' })
        await field.setValue('')
        await field.trigger('beforeinput', { inputType: 'insertText' })
        await field.setValue('迟到提醒')
      }
    },
  ],
  [
    'the text stays',
    0,
    ({ sheet }) => sheet.get('textarea').setValue('书写工整，继续'),
    { unsaved: false },
  ],
  ['photos would be lost', 1, async () => {}, { unsaved: true }],
])('when %s, it asks %i times', async (_, times, work, props) => {
  const opened = await openSheet(BottomSheet, props)
  await work(opened)
  pressBack()
  expect(dialogs.modals).toHaveLength(times)
  // Where no question was expected there is nothing to answer, and the sheet has to close by
  // itself.
  dialogs.modals[0]?.answer('confirmed')
  await flushPromises()
  expect(opened.isOpen.value).toBe(false)
})

it.each([
  ['its button', h(Button, { loading: true }), undefined],
  ['a notice', undefined, '转班中...'],
])('stays open, without a question, while %s says that it is saved', async (_, button, notice) => {
  const { sheet, isOpen } = await openSheet(BottomSheet, {}, [fields, button])
  // `isSending` needs unsaved work as well as a sign of saving, so an untouched form would simply
  // close.
  await sheet.get('textarea').setValue('书写工整，继续努力')
  dialogs.loading = notice
  for (const leave of Object.values(waysOut)) await leave(sheet)
  dialogs.loading = undefined
  expect([isOpen.value, dialogs.modals]).toEqual([true, []])
})

// A nearly full selection is measured by what was left out: 38 of 40 gives min(38, 3) = 3, too
// little, while 5 of 9 gives min(5, 5) = 5, just enough.
it.each([
  [0, 40, false],
  [4, 40, false],
  [6, 40, true],
  [5, 9, true],
  [38, 40, false],
  [40, 40, false],
])('%i picked of %i are worth a question: %s', (picked, offered, areWorthAsking) => {
  expect(arePicksWorthAsking(picked, offered)).toBe(areWorthAsking)
})

// Nine characters are typed in both rounds, but `useSheetForm` reports no unsaved work where it
// injects a true `sheetDraft`. The draft's form decides alone: one question, not two, with text in
// it, and none when it is empty.
it.each(Object.entries(waysOut))('leaves the question to its draft: %s', async (_, leave) => {
  let draft!: ReturnType<typeof useEditDraft<string>>
  const Editor = defineComponent(() => {
    draft = useEditDraft<string>('comment', { inSheet: true })
    return () =>
      h(
        BottomSheet as Component,
        {
          title: '点评',
          isForm: true,
          show: draft.isOpen.value,
          'onUpdate:show': (show: boolean) => (draft.isOpen.value = show),
        },
        {
          default: ({ close }: { close: () => void }) => [
            ...fields,
            h('button', { class: 'cancel', onClick: close }, '取消'),
          ],
        },
      )
  })
  await openTestPage('/pages/homework/common/index')
  const editor = mount(Editor)
  onTestFinished(() => editor.unmount())
  const { form, isOpen } = draft
  for (const [text, asked] of [
    ['书写工整，继续努力', 1],
    ['', 0],
  ] as const) {
    form.value = await draft.start('')
    isOpen.value = true
    await flushPromises()
    // As the form is, whatever was typed and deleted.
    await editor.get('textarea').setValue('书写工整，继续努力')
    form.value = text
    await flushPromises()
    await leave(editor)
    expect(dialogs.modals).toHaveLength(asked)
    expect(isOpen.value).toBe(asked === 1)
    dialogs.modals[0]?.answer('confirmed')
    await flushPromises()
    expect(isOpen.value).toBe(false)
  }
})
