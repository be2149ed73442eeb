/*
 * Mounts the result page and its editors against one stubbed essay record and checks what they
 * show, load and save. `openEssay` opens the address, answers the service calls and returns the
 * mounted page with the recorded calls. The tests then press the save button and compare the body
 * of the POST request. Together they pin down that incomplete data is displayed without stray
 * words, and that saving neither drops nor adds anything it shouldn't.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { closeTopLayer, hasLayer } from '@/platform/pages/backButton'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import EditDetailComment from './editDetailComment.vue'
import EditPolish from './editPolish.vue'
import EditPractice from './editPractice.vue'
import ResultPage from './index.vue'

/**
 * Mounts a page at an address with the id 7; `essay` is that essay's record. Saving takes until
 * `saved`.
 */
async function openEssay(view: Component, address: string, essay: object, saved?: Promise<void>) {
  await openTestPage(address)
  // `essay` is read when a call arrives, so a test can change the record between loading and
  // saving.
  const calls = stubService(async ({ method, path }) => {
    // Both result calls, with and without v2/, get the same record, and it comes without waiting
    // for `saved`. Other calls wait, which lets a test hold a save open.
    if (/^\/user\/record\/info\/result\/(v2\/)?7$/.test(path)) return { code: 200, data: essay }
    await saved
    return { code: 200, data: method === 'POST' ? true : null }
  })
  // The page is provided with the top of the stack, so `openTestPage` has to come before mounting.
  const page = mount(view, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  return { page, calls }
}

const versions = { polish: '春天', basePolish: '春天', modelPolish: '春天' }
const options = { polish: true, basePolish: true, modelPolish: true, compare: true }
const item = { title: null, content: null }

// One essay has hardly any result, the other has every list filled with items whose fields are
// null or absent.
it.each([
  ['no answer', { answer: null, correctResult: { detectList: [{ point: '字词' }] } }],
  [
    'lists of items without text',
    {
      answer: { require: { correctConfig: options } },
      correctResult: {
        ...versions,
        detectList: [{ point: '字词' }],
        overallComment: '好',
        multiComment: { itemList: [{}] },
        userScore: 0,
        comment: '好',
        commentV2: { rewriteTitle: [item], correctError: [item], analysis: [item] },
        practice: [{}],
        paragraphCommentList: [{}],
        polishDiffList: [{ type: 'CHANGE' }],
      },
    },
  ],
])('shows what there is of a result with %s', async (_, essay) => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { page } = await openEssay(ResultPage, '/pages/zw/index?id=7', essay)
  // Waits until the closing notice is there, since the checks for unwanted words below would pass
  // too easily on a page that is still empty.
  await vi.waitFor(() => expect(page.text()).toContain('内容由AI生成'))
  expect(page.text()).toContain('字词')
  // Missing values must not be printed as words, and no error text may show up either.
  expect(page.text()).not.toMatch(/undefined|null|NaN|出错/)
  expect(errors).not.toHaveBeenCalled()
})

/** A field that the service may have besides those that the app knows. */
const other = { sort: 3 }

// Each row holds an address, its editor, the loaded result and the exact body to be saved. The
// edited list loses the unknown `sort`, and its null or absent texts become empty strings. The
// other parts of a detailed comment keep `sort`, as they are sent back untouched. The polish
// editor with type 2 sends `basePolish` alone.
it.each<[string, Component, object, object]>([
  [
    '/pages/zw/editPractice?zwId=7',
    EditPractice,
    { practice: [{ ...other, question: '造句', tip: null }] },
    { practice: [{ question: '造句', tip: '', answer: '' }] },
  ],
  [
    '/pages/zw/editDetailComment?zwId=7&field=correctError',
    EditDetailComment,
    { commentV2: { ...other, analysis: [other], correctError: [{ ...other, title: '的' }] } },
    {
      detailComment: { ...other, analysis: [other], correctError: [{ title: '的', content: '' }] },
    },
  ],
  [
    '/pages/zw/editPolish?answerId=7&type=2',
    EditPolish,
    { polish: '一', basePolish: '二' },
    { basePolish: '二' },
  ],
])('%s saves no more than it should', async (address, view, correctResult, saved) => {
  const { page, calls } = await openEssay(view, address, { correctResult })
  // The last button of each of these editors is the one that saves.
  await page.findAll('button').at(-1)!.trigger('click')
  await flushPromises()
  expect(calls.find(({ method }) => method === 'POST')?.body).toEqual(saved)
})

it('loads a plain version with the call that is meant for it', async () => {
  const correctResult = { polish: '一' }
  const { calls } = await openEssay(EditPolish, '/pages/zw/editPolish?answerId=7', {
    correctResult,
  })
  // Without a type in the address there is exactly one call, and its path has no v2/.
  expect(calls.map(({ path }) => path)).toEqual(['/user/record/info/result/7'])
})

it('keeps an editor open until it has saved: the next one would load the old text', async () => {
  const essay = { correctResult: { commentV2: { highlight: '好', advice: '多写' } } }
  const address = '/pages/zw/editDetailComment?zwId=7&field=highlight'
  // The promise runs its callback at once, so `answer` already holds `resolve` when the editor
  // opens; calling it later lets the save finish.
  let answer = () => {}
  const saved = new Promise<void>((resolve) => (answer = resolve))
  const editor = await openEssay(EditDetailComment, address, essay, saved)
  // The record gets new advice after the editor has loaded. The saved body must contain it next to
  // the edited highlight, so saving has to start from the record as it is by then; the text loaded
  // at first would overwrite the other change.
  essay.correctResult = { commentV2: { highlight: '好', advice: '另一部手机上写的' } }
  await editor.page.findAll('button').at(-1)!.trigger('click')
  await flushPromises()
  expect(editor.calls.at(-1)?.body).toEqual({ detailComment: essay.correctResult.commentV2 })

  // While the save is pending a layer holds the page. Going back is swallowed without a question,
  // and the layer goes once the reply has arrived.
  expect(hasLayer()).toBe(true)
  closeTopLayer()
  expect(dialogs.modals).toEqual([])
  answer()
  await flushPromises()
  expect(hasLayer()).toBe(false)
})
