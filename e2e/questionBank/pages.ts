/*
 * Addresses of the pages for creating homework, browsing questions and viewing a homework; the
 * last takes its id from the server's open sample homework.
 */
import { sampleEssayHomework } from '@service/areas/essays/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/class/createHomework/index', query: () => ({ zwType: 'Chinese' }) },
  { path: '/pages/question/index' },
  { path: '/pages/question/quesRelated', query: () => ({ zwType: 'English' }) },
  {
    path: '/pages/homework/model/index',
    query: (server) => ({ homeworkId: sampleEssayHomework(server).open.id }),
  },
] satisfies PageAddress[]
