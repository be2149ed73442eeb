/*
 * Checks that a dictionary entry is reduced to its first translation and first pronunciation, with
 * empty texts for what is missing.
 */
import { expect, it } from 'vitest'
import { toEngWord } from './englishWords'

// The cases cover second entries that are dropped, a missing `partOfSpeech` with null
// pronunciations, and empty lists.
it.each([
  {
    entry: {
      word: 'run',
      translations: [{ translation: '跑', partOfSpeech: 'v.' }, { translation: '跑步' }],
      pronunciations: [{ phonetic: '/rʌn/' }, { phonetic: '/rən/' }],
    },
    item: { word: 'run', wordClass: 'v.', phonetic: '/rʌn/', chinese: '跑' },
  },
  {
    entry: { word: 'how many', translations: [{ translation: '多少' }], pronunciations: null },
    item: { word: 'how many', wordClass: '', phonetic: '', chinese: '多少' },
  },
  {
    entry: { word: 'snowdrop', translations: [], pronunciations: [] },
    item: { word: 'snowdrop', wordClass: '', phonetic: '', chinese: '' },
  },
])('takes the first meaning of "$entry.word"', ({ entry, item }) =>
  expect(toEngWord(entry)).toEqual(item),
)
