import { expect, it } from 'vitest'
import { mergeEdits } from './mergeEdits'

const opened = { name: '口算', files: ['1'], times: { deadline: '03-08', reminder: '' } }

it.each<[string, Partial<typeof opened>]>([
  ['nothing', {}],
  ['the name', { name: '口算二' }],
  ['a list', { files: ['1', '2'] }],
  ['one of the times', { times: { deadline: '03-08', reminder: '03-07' } }],
])('changes %s, and leaves what a colleague has changed', (_, edit) => {
  const current = { ...opened, times: { deadline: '03-10', reminder: '' }, note: '新' }
  const merged = mergeEdits(opened, { ...opened, ...edit }, current)
  const reminder = edit.times?.reminder ?? ''
  expect(merged).toEqual({ ...current, ...edit, times: { deadline: '03-10', reminder } })
})
