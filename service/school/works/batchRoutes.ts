import { route } from '@service/core/http/router'
import { findOwnBatch, progressOf, removeGroup, worksIn, type Works } from './works'

/** How far the grading of a batch has come, and its deletion: the same for every kind of work. */
export const batchRoutes = (
  kind: 'essays' | 'wordWorks' | 'smartWorks',
  paths: {
    progress:
      | '/user/record/info/batch'
      | '/user/smartGrading/record/batch/progress'
      | '/user/zc/v2/record/batchProgress'
    deletion:
      | '/user/record/info/batch'
      | '/user/smartGrading/record/batch'
      | '/user/zc/v2/record/deleteBatch'
  },
) => [
  route('GET', `${paths.progress}/:id`, (call) => {
    const works: Works = call.state[kind]
    const { id: batchId } = findOwnBatch(works, call, call.params.id)
    return progressOf(worksIn(works, { batchId }))
  }),

  route('DELETE', `${paths.deletion}/:id`, (call) => {
    const works: Works = call.state[kind]
    removeGroup(works, { batchId: findOwnBatch(works, call, call.params.id).id })
  }),
]
