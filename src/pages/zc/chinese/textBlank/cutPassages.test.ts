/*
 * Checks the cutting of pasted text into names and contents, written as 'name|content'. Blank
 * lines at either end leave an empty piece, shown as '|'.
 */
import { expect, it } from 'vitest'
import { cutPassages } from './cutPassages'

it.each([
  ['no text', '', ['|']],
  ['one line', '春眠不觉晓', ['|春眠不觉晓']],
  [
    'a name and two lines',
    '春晓\n 春眠不觉晓，\n处处闻啼鸟。',
    ['春晓|春眠不觉晓，\n处处闻啼鸟。'],
  ],
  ['two passages', '春晓\n春眠\n \t\n\n　山行\n远上寒山\n', ['春晓|春眠', '山行|远上寒山']],
  ['a blank line below the name', '春晓\n\n春眠', ['|春晓', '|春眠']],
  ['blank lines at both ends', '\n\n春眠\n\n', ['|', '|春眠', '|']],
])('cuts %s', (_, text, expected) => {
  expect(cutPassages(text).map(({ name, content }) => `${name}|${content}`)).toEqual(expected)
})
