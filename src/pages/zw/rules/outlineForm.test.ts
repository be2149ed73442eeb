/*
 * Checks the limits on an outline, then the conversion between the service's data and the form.
 * `section` and `outline` make a valid form, and each fault case changes one part of it to get one
 * message.
 */
import { expect, it } from 'vitest'
import { fromOutlineForm, outlineError, toOutlineForm, type OutlineForm } from './outlineForm'

const section = { title: '开头', points: ['地点'], suggestion: '' }
const outline = (changes: Partial<OutlineForm> = {}) => ({
  center: '中心',
  sections: [section],
  ...changes,
})
/**
 * The first section stays valid, so the message has to name the second one, counted from 1.
 */
const withSecondSection = (changes: Partial<typeof section>) =>
  outline({ sections: [section, { ...section, ...changes }] })

// Lengths are measured after trimming, so 40 characters between blanks pass. Six empty points are
// still too many, since points are counted before empty ones are dropped.
it.each<[string | undefined, OutlineForm, string?]>([
  [undefined, outline(), 'Chinese'],
  [undefined, outline({ center: ` ${'字'.repeat(40)}\u3000` })],
  ['文章中心不能超过40字', outline({ center: '字'.repeat(41) })],
  [undefined, outline({ center: 'a'.repeat(100) }), 'English'],
  ['文章中心不能超过100个字符', outline({ center: 'a'.repeat(101) }), 'English'],
  ['请输入文章中心', outline({ center: '\u3000 ' })],
  ['至少保留一个部分', outline({ sections: [] })],
  [undefined, outline({ sections: Array(8).fill(section) })],
  ['最多8个部分', outline({ sections: Array(9).fill(section) })],
  ['请输入第2部分的标题', withSecondSection({ title: ' ' })],
  ['第2部分的标题不能超过40字', withSecondSection({ title: '字'.repeat(41) })],
  ['第2部分最多5条要点', withSecondSection({ points: Array(6).fill('') })],
  ['第2部分的要点不能超过40字', withSecondSection({ points: ['', '字'.repeat(41)] })],
  ['第2部分的建议不能超过40字', withSecondSection({ suggestion: '字'.repeat(41) })],
])('%s', (fault, form, zwType) => {
  expect(outlineError(form, zwType)).toBe(fault)
})

it('fills in what the service leaves out, and sends no empty points', () => {
  const form = toOutlineForm({ center: '中心', sections: [{}, { title: '结尾', points: null }] })
  // Missing points become one empty point, but null becomes an empty list, because a default value
  // replaces undefined only.
  expect(form.sections).toEqual([
    { title: '', points: [''], suggestion: '' },
    { title: '结尾', points: [], suggestion: '' },
  ])
  form.sections[0].points.push(' 地点 ')
  expect(fromOutlineForm(form).sections[0].points).toEqual(['地点'])
})
