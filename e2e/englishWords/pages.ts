/*
 * Addresses the word pages, mostly with ids from the server's samples. The word selection appears
 * twice: with just a type, and with a stored question, where `sheets` also names 补充单词.
 */
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/zc/english/wordSelect', query: { type: 'EnTranslation' } },
  {
    path: '/pages/zc/english/wordSelect',
    variant: 'stored',
    sheets: ['补充单词'],
    query: (server) => ({ zcId: sampleWordQuestions(server).fruits.id, type: 'EnDictation' }),
  },
  { path: '/pages/zc/english/dictation/index' },
  {
    path: '/pages/zc/english/translation/showPage',
    query: (server) => ({ id: sampleWordQuestions(server).weather.id }),
  },
] satisfies PageAddress[]
