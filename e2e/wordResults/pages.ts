/*
 * Lists the addresses of the result pages. The first shows a sheet from the sample generation; the
 * other two share the first sheet of the open sample homework.
 */
import { sampleFirstGeneration, sampleWordHomework } from '@service/areas/words/samples'
import { wordWorks } from '@service/areas/words/records'
import { worksIn } from '@service/school/works/works'
import type { LocalServer } from '@service/server'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

const homeworkId = (server: LocalServer) => sampleWordHomework(server).open.id
/**
 * Looked up within that same homework, so that the sheet and the homework in one query belong
 * together.
 */
const sheetId = (server: LocalServer) =>
  worksIn(server.state, wordWorks, { homeworkId: homeworkId(server) })[0].id

export default [
  {
    path: '/pages/zc/result/index',
    query: (server) => ({ answerId: sampleFirstGeneration(server).sheets[0].id }),
  },
  {
    path: '/pages/zc/result/indexV1',
    query: (server) => ({ id: sheetId(server), homeworkId: homeworkId(server) }),
  },
  { path: '/pages/zc/result/edit', query: (server) => ({ answerId: sheetId(server) }) },
] satisfies PageAddress[]
