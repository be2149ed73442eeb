/*
 * Checks that equal answers give one signature, with blanks dropped.
 */
import { expect, it } from 'vitest'
import { answerSignature } from './answers'

it('names the answers by question, whatever their order and form', () => {
  expect(answerSignature({ '10': 'b', '2': 'ca', '3': '', '4': '?' })).toBe('2:AC,10:B')
})
