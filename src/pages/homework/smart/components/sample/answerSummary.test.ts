/*
 * Checks the page counts and the preview of a reference answer, for merged and separate files.
 * Content that is missing or broken JSON counts as no pages.
 */
import { expect, it } from 'vitest'
import { referenceAnswerPreview, referenceAnswerSummary } from './answerSummary'

/**
 * none has no address: it counts as a page, but the preview passes over it and takes b's small
 * copy.
 */
const [a, b, none] = [{ imgUrl: 'a' }, { imgUrl: '', resizeUrl: 'b' }, { imgUrl: '' }]
const attached = { url: 'c', type: 'IMAGE' as const }

it.each([
  [{}, '答案 0 份', undefined],
  [{ contentJson: '{"source"' }, '答案 0 份', undefined],
  [{ contentJson: { source: { mergeFiles: [none, b, a] } } }, '答案 3 份', 'b'],
  [
    { type: 0 as const, contentJson: { source: { mergeFiles: [], attachFiles: [attached] } } },
    '原卷 1 份，答案 0 份',
    undefined,
  ],
  [
    { type: 1 as const, contentJson: { source: { homeworkFiles: [a, b], answerFiles: [b] } } },
    '原卷 2 份，答案 1 份',
    'a',
  ],
  [{ type: 1 as const }, '原卷 0 份，答案 0 份', undefined],
])('%j: %s', (answer, summary, preview) => {
  expect(referenceAnswerSummary(answer)).toBe(summary)
  expect(referenceAnswerPreview(answer)).toBe(preview)
})
