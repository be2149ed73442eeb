/*
 * Lists where the pages for handing in word work open and what each needs from the sample data. A
 * `query` or `messages` that needs ids is a function of the server, so that they come from the
 * samples of the server in use. One path stands here twice: its entry with a `variant` gets the
 * data as a message instead of in the query.
 */
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { sampleFirstGeneration, sampleWordHomework } from '@service/areas/words/samples'
import { pupilsOf } from '@service/school/classes'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/zc/upload/index',
    mayLose: 'a remark',
    query: (server) => ({ zcType: 'Dictation', quesId: sampleWordQuestions(server).harvest.id }),
  },
  {
    path: '/pages/zc/chinese/submitBatch',
    mayLose: 'a remark',
    query(server) {
      const { id, type, name } = sampleWordQuestions(server).stars
      return { questionId: id, questionType: type, name }
    },
  },
  {
    path: '/pages/zc/chinese/submitBatch',
    mayLose: 'a remark',
    variant: 'for a batch',
    // scripts/bench/leaks.ts passes over entries with `messages`, as it opens pages by address
    // alone.
    messages(server) {
      const { homework, batch } = sampleFirstGeneration(server)
      const { questionId, questionType } = homework.details
      const batchUploadData = {
        questionId,
        questionType,
        batchId: batch.id,
        quesName: homework.name,
      }
      return { batchUploadData }
    },
  },
  {
    path: '/pages/zc/chinese/submitClass',
    query(server) {
      const { id, classId } = sampleWordHomework(server).open
      // Takes the last pupil of the class, which must therefore not be empty.
      return { homeworkId: id, studentId: pupilsOf(server.state, classId).at(-1)!.id }
    },
  },
  {
    path: '/pages/class/zcHomework/index',
    query: (server) => ({ zcHomeworkId: sampleWordHomework(server).open.id }),
  },
] satisfies PageAddress[]
