/*
 * Lists the correction records page twice, as it opens in two ways.
 */
import { sampleFirstGeneration, sampleWordHomework } from '@service/areas/words/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

const path = '/pages/zc/chinese/correctRecord/index'

export default [
  {
    path,
    // By question alone, for sheets that were corrected without a homework.
    query(server) {
      const { questionId, correctType } = sampleFirstGeneration(server).batch.details
      return { quesId: questionId, quesType: correctType }
    },
  },
  {
    path,
    // By homework and class, where the question comes from the homework's details.
    query(server) {
      const { id, classId, details } = sampleWordHomework(server).open
      const { questionId, questionType } = details
      return { homeworkId: id, classId, quesId: questionId, quesType: questionType }
    },
  },
] satisfies PageAddress[]
