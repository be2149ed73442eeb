/*
 * Lists the essay pages that the visit to every page opens, with the query each one needs. The ids
 * come from the sample essays of the server at hand, so each query is a function that runs once
 * that server exists.
 */
import { sampleEssays } from '@service/areas/essays/samples'
import type { LocalServer } from '@service/server'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

const narrative = (server: LocalServer) => sampleEssays(server).oldBookshop
const letter = (server: LocalServer) => sampleEssays(server).letterToDad
const english = (server: LocalServer) => sampleEssays(server).autumnCakes

/**
 * An entry with mayLose is not left during its healthy visit. Two entries may share a path if a
 * variant tells their titles apart.
 */
export default [
  { path: '/pages/zw/upload/index', mayLose: 'a remark' },
  { path: '/pages/zw/upload/custom-camera' },
  { path: '/pages/zw/upload/regrade', query: (server) => ({ batchId: narrative(server).batchId }) },
  {
    path: '/pages/zw/index',
    // Gives the essay's id without its batch, so the page is also opened without a batchId.
    query: (server) => ({ id: narrative(server).id }),
  },
  { path: '/pages/zw/index', variant: 'English', query: (server) => ({ id: english(server).id }) },
  {
    path: '/pages/zw/customPolish/index',
    query: (server) => ({ answerId: narrative(server).id, studentName: '王梓涵' }),
  },
  {
    path: '/pages/zw/polishContrast',
    query: (server) => ({ answerId: narrative(server).id, currentPolishDiff: 0 }),
  },
  { path: '/pages/zw/polishDifference' },
  {
    path: '/pages/zw/editPolish',
    query: (server) => ({ answerId: narrative(server).id, type: 1 }),
  },
  {
    path: '/pages/zw/editPolishStructure',
    // Uses the letter, where the other polish pages use the narrative.
    query: (server) => ({ answerId: letter(server).id, type: 1, zwType: 'Chinese' }),
  },
  {
    path: '/pages/zw/editDetailComment',
    query: (server) => ({ zwId: narrative(server).id, field: 'correctError' }),
  },
  { path: '/pages/zw/editPractice', query: (server) => ({ zwId: narrative(server).id }) },
  {
    path: '/pages/zw/editWritingIdea',
    query: (server) => ({ zwId: narrative(server).id, zwType: 'Chinese' }),
  },
] satisfies PageAddress[]
