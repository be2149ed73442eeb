/*
 * Checks the conversion of a detailed comment's parts into the editor's form and back, and the
 * validation before saving.
 */
import { expect, it } from 'vitest'
import { commentError, fromCommentForm, joinCaptions, toCommentForm } from './commentForm'

// Blanks around a line go first, full-width ones too, and then a single leading hyphen. The space
// after that hyphen therefore stays, as does a second hyphen.
it.each<[string, string[]]>([
  ['- 秋天的信\n　冬天-的信　', [' 秋天的信', '冬天-的信']],
  ['--两道\n', ['-两道', '']],
])('reads the titles in %j', (content, captions) => {
  const rewriteTitle = [{ title: '改写标题', content }]
  expect(toCommentForm('rewriteTitle', { rewriteTitle }).captions).toEqual(captions)
})

// An empty title adds no line, and the last one gets no line break unless it is the only one.
it.each([
  [['一'], '一\n'],
  [['一', '', '三'], '一\n三'],
  [['一', ''], '一\n'],
  [[], ''],
])('writes the titles %j as %j', (captions, content) => {
  expect(joinCaptions(captions)).toBe(content)
})

it("converts each part back to the service's format", () => {
  const opening = { title: '改写开头', content: '叮当' }
  const rewriteTitle = [{ title: '改写标题', content: '- 一\n- 二' }, opening]
  const titles = toCommentForm('rewriteTitle', { rewriteTitle })
  titles.captions.push('三')
  // The titles replace only the first item's content; the opening after it comes back unchanged.
  expect(fromCommentForm('rewriteTitle', titles)).toEqual([
    { title: '改写标题', content: ' 一\n 二\n三' },
    opening,
  ])
  const advice = toCommentForm('advice', { advice: '多读几遍' })
  expect(fromCommentForm('advice', advice)).toBe('多读几遍')
  expect(fromCommentForm('correctError', toCommentForm('correctError', {}))).toEqual([])
})

// Only the text parts are checked, and without trimming, so a single space passes.
it('refuses an emptied text, but no emptied list', () => {
  const empty = { text: '', items: [], captions: [] }
  expect(commentError('highlight', empty)).toBe('文章亮点的内容不能为空')
  expect(commentError('highlight', { ...empty, text: ' ' })).toBeUndefined()
  expect(commentError('correctError', empty)).toBeUndefined()
})
