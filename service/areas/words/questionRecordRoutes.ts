/*
 * Answers for the graded batches of a question: the sheets of the latest, a page of them all, and
 * deletion of one. Both reading calls rely on the order that `batchesOf` gives.
 */
import { pageOf } from '@service/core/paging'
import { route } from '@service/school/route'
import { batchesOf, wordBatches } from './records'
import { listBatch } from './routes'

/** The batches of one question, whichever page its sheets came from. */
export const questionRecordRoutes = [
  route('POST', '/user/zc/record/latestRecord/:quesId', (call) => {
    // The latest comes first, so taking the first element is enough; a question without batches
    // answers an empty list.
    const [latest] = batchesOf(call, call.params.quesId)
    return latest ? listBatch(call, latest.id) : []
  }),

  route('POST', '/user/zc/record/batch/page/:quesId', (call) => {
    const { records, ...page } = pageOf(batchesOf(call, call.params.quesId), call.body)
    return {
      ...page,
      records: records.map(({ id, createTime, details: { questionName } }) => ({
        id,
        createTime,
        questionName,
      })),
    }
  }),

  route('DELETE', '/user/zc/record/deleteBatch/:batchId', (call) =>
    wordBatches.delete(call, call.params.batchId),
  ),
]
