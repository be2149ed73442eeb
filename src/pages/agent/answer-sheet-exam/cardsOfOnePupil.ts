/**
 * The cards whose pupil has others, too: a classmate may have written that number. `pupilOf` is empty
 * for a card that is nobody's.
 */
export function cardsOfOnePupil<Card>(cards: Card[], pupilOf: (card: Card) => string): Set<Card> {
  const pupils = cards.map(pupilOf)
  const hasOthers = (pupil: string) => pupils.indexOf(pupil) !== pupils.lastIndexOf(pupil)
  return new Set(cards.filter((_, index) => pupils[index] && hasOthers(pupils[index])))
}
