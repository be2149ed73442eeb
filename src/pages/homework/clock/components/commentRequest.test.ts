/*
 * Compares the request built from a comment form with the expected score, mark and comment, for
 * one check-in or for several.
 */
import { expect, it } from 'vitest'
import { commentRequest, newComment } from './commentRequest'

/**
 * Has no `wasExcellent`, so an unset mark is sent as null, whereas for a single check-in it is
 * sent as false.
 */
const many = { ids: ['1', '2'] }
const ordinary = { ids: ['1'], wasExcellent: false }
const excellent = { ids: ['1'], wasExcellent: true }
const picture = { url: 'https://files/a.jpg', type: 'IMAGE' }

it.each([
  ['nothing for many', {}, many, undefined],
  ['nothing for one', { text: ' \n' }, ordinary, undefined],
  ['an unchanged mark', { isExcellent: true }, excellent, undefined],
  ['a mark for many', { isExcellent: true }, many, [null, true, null]],
  ['a mark taken away', { isExcellent: false }, excellent, [null, false, null]],
  ['a score for many', { score: 'A' }, many, ['A', null, null]],
  [
    'pictures alone',
    { pictures: [{ imgUrl: picture.url }] },
    many,
    [null, null, { content: '', attachFiles: [picture] }],
  ],
  ['a text', { text: ' 读得好 ' }, ordinary, [null, false, { content: '读得好', attachFiles: [] }]],
])('sends %s', (_, form, commented, sent) => {
  // Where nothing is to be sent, the parts are undefined and the expectation below is undefined
  // too, not an empty request.
  const [score, isExcellent, comment] = sent ?? []
  const request = { checkInSubmissionIds: commented.ids, score, isExcellent, comment }
  expect(commentRequest({ ...newComment(), ...form }, commented)).toEqual(sent && request)
})
