/*
 * Checks what the page derives from a plain list of cards: which are listed, which result the
 * service holds, when a pupil was last seen and whether the teacher was already asked. Most cases
 * are written as short texts that `cardsOf` turns into cards.
 */
import { expect, it } from 'vitest'
import {
  currentResult,
  isAskedBefore,
  lastSeen,
  listedCards,
  markFiled,
  recognizedCard,
  storedCards,
  type ScannedCard,
} from './scannedCards'

const states = { '.': 'filed', '?': 'saving', '!': 'conflict', '-': 'kept' } as const

/** "a1. a2?" is a filed card of the pupil a, and a later one that is being saved. */
const cardsOf = (text: string): ScannedCard[] =>
  text.split(' ').map((word) => {
    // The place may be negative, as `storedCards` numbers the cards of an earlier visit -1, -2 and
    // so on.
    const [, key, place, state] = /^([a-z])(-?\d+)(.)$/.exec(word)!
    const card = recognizedCard({}, { studentNo: key }, Number(place))
    // The plain letter replaces the key `no:a`, and the time equals the place, so `lastSeen` can
    // be read as a place.
    return { ...card, key, state: states[state as '.'], time: Number(place) }
  })

it.each([
  ['a later card of a pupil takes the place of the earlier one', 'a1. b2. a3?', 'a3 b2'],
  ['the earlier one comes back when the later one was not saved', 'a1. b2.', 'b2 a1'],
  ['the first of two cards was not saved, the second is on its way', 'b1. a3?', 'a3 b1'],
  ['the earlier one stays while the teacher is asked', 'a1. b2. a3! a4-', 'b2 a1'],
  ['a card that was never filed is gone once another result is kept', 'b2. a3-', 'b2'],
  ['cards of an earlier visit come last', 'a1? b-1. a-2. c-3.', 'a1 b-1 c-3'],
])('%s', (_, cards, list) => {
  expect(listedCards(cardsOf(cards)).map(({ key, place }) => `${key}${place}`)).toEqual(
    list.split(' '),
  )
})

// The stored card has the key `id:5` and the new one `no:12`, so only the shared result id 7 shows
// that they are the same. The new card has the higher place, 1 against -1, and stays.
it('lists a result once, also when the service knows more of the pupil than the card', () => {
  const [stored] = storedCards([{ id: '7', student_id: '5', student_no: '12', score: 60 }])
  const card = recognizedCard({ score: 70 }, { studentNo: '12' }, 1)
  markFiled(card, { id: '7', student_id: '5', student_name: '王一', score: 71 })
  expect(stored).toMatchObject({ key: 'id:5', studentNo: '12' })
  expect(listedCards([stored, card])).toEqual([card])
  expect(card).toMatchObject({ studentNo: '12', name: '王一', score: 71, state: 'filed' })
})

it.each([
  ['a1. a2?', 1],
  ['a1. a2.', 2],
  ['a1. a2! b3.', 1],
  ['a1?', undefined],
])('of %s, the service has card %j of the pupil a', (text, place) => {
  expect(currentResult(cardsOf(text), 'a')?.place).toBe(place)
})

// Places 8 and 9 are a conflict and a kept card, which don't count; of 1 and 4 the later is taken.
it('counts a repeat from the last card that was taken in', () => {
  const cards = cardsOf('a1. a4? a8! a9- b20.')
  expect([lastSeen(cards, 'a'), lastSeen(cards, 'c')]).toEqual([4, 0])
})

it('asks once about the same answers of a pupil', () => {
  const [asked, kept, filed] = cardsOf('a1! a2- a3.')
  asked.answers = { '1': 'ca', '2': 'b', '3': '' }
  kept.answers = { '1': 'D' }
  filed.answers = { '1': 'B' }
  const isAsked = (answers: object, key = 'a') =>
    isAskedBefore([asked, kept, filed], { ...filed, key, answers: { ...answers } })
  expect(isAsked({ '2': 'B', '1': 'A,C' })).toBe(true)
  expect(isAsked({ '1': 'd' })).toBe(true)
  // This answer is only on the filed card, about which nobody was asked.
  expect(isAsked({ '1': 'B' })).toBe(false)
  expect(isAsked({ '1': 'd' }, 'b')).toBe(false)
})
