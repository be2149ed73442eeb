/*
 * Lists the grid paper page twice, for an open and for a closed essay homework, the latter as the
 * recognised variant.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleEssayHomework } from '@service/areas/essays/samples'

const path = '/pages/homework/upload/gridPaper'

export default [
  { path, query: (server) => ({ homeworkId: sampleEssayHomework(server).open.id }) },
  {
    path,
    variant: 'recognised',
    query: (server) => ({ homeworkId: sampleEssayHomework(server).closed.id }),
  },
] satisfies PageAddress[]
