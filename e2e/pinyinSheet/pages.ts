import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'

export default [
  {
    path: '/pages/zc/chinese/pyToWord/showPage',
    query: (server) => ({ id: sampleWordQuestions(server).spellings.id }),
  },
] satisfies PageAddress[]
