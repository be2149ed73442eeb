/*
 * Lists the pages for pinyin sheets: the selection of words with a stored question and, as the
 * variant new, without one, and the page that shows it.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'

export default [
  {
    path: '/pages/zc/chinese/pyToWord/wordSelect',
    query: (server) => ({ zcId: sampleWordQuestions(server).spellings.id, type: 'PyToWord' }),
  },
  { path: '/pages/zc/chinese/pyToWord/wordSelect', variant: 'new', query: { type: 'PyToWord' } },
  {
    path: '/pages/zc/chinese/pyToWord/showPage',
    query: (server) => ({ id: sampleWordQuestions(server).spellings.id }),
  },
] satisfies PageAddress[]
