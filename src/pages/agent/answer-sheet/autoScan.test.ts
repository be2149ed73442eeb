/*
 * Feeds rows of made-up views through judgeView, passing each returned state on to the next call,
 * and compares the indexes of the sent views with those expected.
 */
import { expect, it } from 'vitest'
import { firstView, judgeView } from './autoScan'

/** A view by its mean brightness: an empty desk, or a card. */
const desk = { paperRatio: 0, inkRatio: 0, signature: [100] }
/**
 * The ratios sit exactly on the lowest accepted limits, so the slightly smaller ones in the table
 * must fail.
 */
const card = (brightness: number, ratios = {}) => ({
  paperRatio: 0.3,
  inkRatio: 0.008,
  signature: [brightness],
  ...ratios,
})

// Differences of 6 still count as still and 7 starts the count again: 200, 206, 213, 219, 225 is
// sent at index 4. After sending, 11 keeps the card captured, while 12 frees the scan for the next
// one.
it.each([
  ['a card laid into an empty frame', [desk, card(200), card(200), card(206), card(206)], [3]],
  ['a card from the first view on', [card(200), card(200), card(200)], [2]],
  ['held for long', Array(9).fill(card(200)), [2]],
  ['a hand that trembles', [card(200), card(206), card(213), card(219), card(225)], [4]],
  ['swapped', [200, 200, 200, 212, 212, 212].map((light) => card(light)), [2, 5]],
  [
    'moved a little after it was sent',
    [200, 200, 200, 211, 200, 200].map((light) => card(light)),
    [2],
  ],
  [
    'taken away, and the next one',
    [card(200), card(200), card(200), desk, card(200), card(200), card(200)],
    [2, 6],
  ],
  ['too little paper', Array(4).fill(card(200, { paperRatio: 0.29 })), []],
  ['an empty sheet', Array(4).fill(card(200, { inkRatio: 0.007 })), []],
  ['mostly dark', Array(4).fill(card(200, { inkRatio: 0.51 })), []],
  [
    'a camera that turns',
    [card(200), card(200), { ...card(200), signature: [200, 200] }, card(200)],
    [],
  ],
])('%s', (_, views, sent) => {
  let state = firstView
  const seen: number[] = []
  views.forEach((view, index) => {
    const verdict = judgeView(state, view)
    state = verdict.state
    if (verdict.isSent) seen.push(index)
  })
  expect(seen).toEqual(sent)
})
