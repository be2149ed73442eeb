/*
 * Lists the addresses of the homework editor and of the page that creates a question, the latter
 * once bare and once with a question's id; ids are looked up on the given server.
 */
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { sampleQuestions } from '@service/areas/questions/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/homework/edit/index',
    query: (server) => ({
      homeworkId: sampleEssayHomework(server).open.id,
      scene: 'homework',
    }),
  },
  { path: '/pages/question/createQuestion/index' },
  {
    path: '/pages/question/createQuestion/index',
    variant: 'with a title',
    query: (server) => ({ id: sampleQuestions(server).autumnOuting.id }),
  },
] satisfies PageAddress[]
