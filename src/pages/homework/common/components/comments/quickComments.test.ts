import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { createQuickComments, newQuickComment, toQuickComments } from './quickComments'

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
  await quickComments.save([...loaded, newQuickComment(), added])
  expect(calls[1].body).toEqual({
    quickCommentItems: [
      { content: { content: '', attachFiles: [{ ...picture, height: 0 }] }, sort: 0 },
      { content: { content: '书写工整', attachFiles: [] }, sort: 2 },
    ],
  })
  expect((await quickComments.load()).map(({ text }) => text)).toEqual(['', '书写工整'])
  expect(calls).toHaveLength(2)
})
