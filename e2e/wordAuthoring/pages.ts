/*
 * Lists the addresses of the word authoring pages for the support code that opens every page. The
 * dictation page comes twice, empty and with a stored question.
 */
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/zc/chinese/wordTextSelect', query: { type: 'PyToWord' } },
  { path: '/pages/zc/chinese/dictation/showPage' },
  {
    path: '/pages/zc/chinese/dictation/showPage',
    variant: 'stored',
    // Takes the server, as the sample's id comes from its data.
    query: (server) => ({ zcId: sampleWordQuestions(server).meadow.id, type: 'Dictation' }),
  },
  { path: '/pages/zc/chinese/scene/index' },
  { path: '/pages/zc/chinese/sceneDictation/index' },
] satisfies PageAddress[]
