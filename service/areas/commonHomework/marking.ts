/*
 * Sets up the marking routes for common works, whose pictures are the work's own files.
 */
import { markingRoutes } from '@service/school/markingPage'
import { findWork } from '@service/school/works/works'
import { commonWorks } from './records'

export const commonMarking = markingRoutes('common', (call, id) => {
  const work = findWork(call, commonWorks, id)
  return { work, files: work.files }
})
