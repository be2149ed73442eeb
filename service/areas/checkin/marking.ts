/*
 * Lets the attachments of a check-in be marked, found by the work's id.
 */
import { markingRoutes } from '@service/school/markingPage'
import { findWork } from '@service/school/works/works'
import { checkinWorks } from './homework'

export const checkinMarking = markingRoutes('clock', (call, id) => {
  const work = findWork(call, checkinWorks, id)
  return { work, files: work.attachments }
})
