/*
 * Gives the Chinese voice page the harvest sample and the English one the fruits, with ids read
 * from the server.
 */
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/zc/chinese/voice/index',
    query: (server) => ({ id: sampleWordQuestions(server).harvest.id }),
  },
  {
    path: '/pages/zc/english/voice/index',
    query: (server) => ({ id: sampleWordQuestions(server).fruits.id }),
  },
] satisfies PageAddress[]
