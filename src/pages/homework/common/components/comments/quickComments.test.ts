/*
 * Checks the ready-made comments from the bottom up: the conversion of the service's items, the
 * store that loads once and replaces them all on saving, and the two mounted sheets that apply and
 * edit them. The tests that load or save put a stub in place of the service and compare the bodies
 * it receives. Questions to the teacher pile up in `dialogs.modals`, where a test answers or
 * counts them.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import HomeworkAttachmentEditor from '@/components/attachments/HomeworkAttachmentEditor.vue'
import { dialogs } from '@/platform/dialogs'
import { openTestPage, stubService } from '@/testSupport'
import CommentSheet from './CommentSheet.vue'
import QuickCommentSheet from './QuickCommentSheet.vue'
import { createQuickComments, newQuickComment, toQuickComments } from './quickComments'
import type { Batch } from './useBatch'

// An item without a `sort`, or with null, takes its position in the reply as its place. In the
// second case the places are 5, 1 and 2, so the first item comes last.
it.each([
  { items: [{ content: { content: ' 很好 ' }, sort: 2 }, { content: {} }], shown: ['很好'] },
  {
    items: [
      { content: { content: '三' }, sort: 5 },
      { content: { content: '一' } },
      { content: { content: '二' }, sort: null },
    ],
    shown: ['一', '二', '三'],
  },
])('shows $shown in the order of the service, without empty ones', ({ items, shown }) =>
  expect(toQuickComments(items).map(({ text }) => text)).toEqual(shown),
)

it('loads the comments once, keeps their pictures and never saves an empty one', async () => {
  const picture = { url: 'https://files/a.png', name: 'a.png', type: 'IMAGE' as const, width: 40 }
  const calls = stubService(({ method }) => ({
    code: 200,
    data: method === 'GET' ? [{ content: { content: '', attachFiles: [picture] }, sort: 0 }] : null,
  }))
  const quickComments = createQuickComments()
  const loaded = await quickComments.load()
  const added = { ...newQuickComment(), text: ' 书写工整 ' }
  // `sort` is the index before blanks are dropped: the untouched comment at index 1 is left out,
  // and the added one keeps 2, which leaves a gap.
  await quickComments.save([...loaded, newQuickComment(), added])
  expect(calls[1].body).toEqual({
    quickCommentItems: [
      { content: { content: '', attachFiles: [{ ...picture, height: 0 }] }, sort: 0 },
      { content: { content: '书写工整', attachFiles: [] }, sort: 2 },
    ],
  })
  // A save refills the store with the trimmed comments, so this load makes no request: the two
  // calls are the first load and the save.
  expect((await quickComments.load()).map(({ text }) => text)).toEqual(['', '书写工整'])
  expect(calls).toHaveLength(2)
})

it('takes the place of another quick comment, and asks before that of her own words and photos', async () => {
  const sheet = mount(CommentSheet, {
    props: {
      homeworkId: '1',
      batch: { ids: ['1'] } as unknown as Batch,
      quickComments: createQuickComments(),
    },
    global: { stubs: { PictureTile: true } },
  })
  await vi.waitUntil(() => sheet.find('textarea').exists())
  const picture = (name: string) => ({
    url: `https://files/${name}.png`,
    name,
    type: 'IMAGE' as const,
  })
  const editor = sheet.findComponent(HomeworkAttachmentEditor)
  editor.vm.$emit('update:modelValue', [picture('own')])
  await flushPromises()
  const apply = async (text: string, ...urls: string[]) => {
    const files = urls.map(picture)
    sheet.findComponent(QuickCommentSheet).vm.$emit('choose', { id: text, text, files })
    await flushPromises()
    const pictures = editor.props().modelValue!.map(({ url }) => /(\w+).png/.exec(url)![1])
    return [sheet.find('textarea').element.value, pictures.join(' ')]
  }
  // A picture of her own is already there, so nothing changes until the question is answered.
  expect(await apply('一', 'a')).toEqual(['', 'own'])
  dialogs.modals[0].answer('dismissed')
  await flushPromises()
  // Not awaited, since `apply` emits before its first await and the question is thus already open
  // on the next line.
  void apply('一', 'a', 'b')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  // What stands there now came from a quick comment, so it is replaced without a question, and its
  // pictures go even if the next one has none.
  expect(await apply('二', 'c')).toEqual(['二', 'c'])
  expect(await apply('三')).toEqual(['三', ''])
  await sheet.find('textarea').setValue('第三段很生动。')
  expect((await apply('四'))[0]).toBe('第三段很生动。')
  // Only the question about the typed text is still open: answered ones leave the list, and
  // neither 二 nor 三 asked.
  expect(dialogs.modals).toHaveLength(1)
})

/** The teacher's comments, opened to be edited. */
async function editComments() {
  const quickComments = createQuickComments()
  const sheet = mount(QuickCommentSheet, { props: { show: true, quickComments } })
  await flushPromises()
  async function tap(name: string) {
    const buttons = sheet.findAll('button')
    await buttons.find((button) => button.text() === name)!.trigger('click')
    await flushPromises()
  }
  await tap('编辑')
  return { sheet, tap }
}

it('saves what has been added on another device meanwhile, too', async () => {
  const item = (content: string, sort = 0) => ({ content: { content, attachFiles: [] }, sort })
  let items = [item('一')]
  const calls = stubService(({ method }) => ({ code: 200, data: method === 'GET' ? items : null }))
  const { sheet, tap } = await editComments()
  // The stub reads `items` at each GET, so what is read after this differs from what the sheet
  // opened with.
  items = [item('一'), item('二', 1)]
  await sheet.get('textarea').setValue('壹')
  await tap('保存')
  // Her edit of the first comment and the comment from elsewhere must both survive, because a save
  // replaces the whole list.
  expect(calls.at(-1)!.body).toEqual({ quickCommentItems: [item('壹'), item('二', 1)] })
})

it('asks before the cross drops comments that she has typed; 取消 means it', async () => {
  await openTestPage('/pages/homework/common/detail?homeworkId=1')
  stubService(() => ({ code: 200, data: [] }))
  const { sheet, tap } = await editComments()
  await sheet.get('textarea').setValue('字迹清楚。')
  await sheet.get('[aria-label=关闭]').trigger('click')
  // `splice(0)` empties the list while counting, so that the last check sees only what 取消 might
  // open.
  expect(dialogs.modals.splice(0)).toHaveLength(1)
  expect(sheet.get('textarea').element.value).toBe('字迹清楚。')
  await tap('取消')
  expect([sheet.find('textarea').exists(), dialogs.modals]).toEqual([false, []])
})
