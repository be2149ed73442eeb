/*
 * Checks which headings and fields a letter, proposal or speech offers for editing, each section
 * drawn as its heading followed by its parts. A part that is null disappears, while one that is
 * merely absent from the text stays, which is why the empty text of the proposal still yields all
 * its sections.
 */
import { expect, it } from 'vitest'
import type { CorrectResult, StructuredText } from '@/api/essays/essayResult'
import { structuredSections } from './structuredParts'

it.each<[string, string, StructuredText, string]>([
  // style, language, text: headings with the parts below them
  [
    'Letter',
    'Chinese',
    { title: null, greeting: null },
    '称呼 salutation, 正文 body, 祝福语 blessingStart blessing, 署名 signature, 日期 date',
  ],
  [
    'Letter',
    'English',
    { title: null },
    '称呼 salutation, 问候语 greeting, 正文 body, 落款 blessing, 署名 signature, 日期 date',
  ],
  [
    'Speech',
    'Chinese',
    { closing: null, date: null },
    '标题 title, 称呼 salutation, 正文 body, 结束语, 署名 signature',
  ],
  ['Proposal', 'Chinese', {}, '标题 title, 称呼 salutation, 正文 body, 署名 signature, 日期 date'],
])('%s, %s', (style, zwType, text, shown) => {
  const result = { zwType, require: { style } } as CorrectResult
  const sections = structuredSections(result, text).map(({ heading, fields }) =>
    [heading, ...fields.map(({ part }) => part)].join(' '),
  )
  // The speech expects a bare 结束语: its only field is null, but `always` keeps the heading. Its
  // null date has no such flag and vanishes.
  expect(sections.join(', ')).toBe(shown)
})
