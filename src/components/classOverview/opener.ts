import type { HomeworkCounts } from '@/components/tasks/taskMessages'
import { appEvents } from '@/platform/appEvents'
import { navigateBackOrHome } from '@/platform/pages'
import type { SubmitCounts } from './usePupilList'

declare module '@/platform/appEvents' {
  interface AppEvents {
    /** The teacher has left the page of a homework, whose counts may have changed. */
    homeworkList: { type: 'statusRefresh'; id: string }
  }
}

interface NamedHomework {
  homeworkId: string
  name?: string | null
  className?: string | null
}

/** The message `updateHomeworkItem` to the card that opened the page. */
export const countsMessage = (
  { homeworkId, name, className }: NamedHomework,
  { submittedCount, notSubmittedCount, submitRate }: SubmitCounts,
): HomeworkCounts => ({
  homeworkId,
  name: name ?? '',
  className: className ?? '',
  submitNum: submittedCount,
  unSubmitNum: notSubmittedCount,
  totalNum: submittedCount + notSubmittedCount,
  submitRate,
})

export function leaveHomework(homeworkId: string) {
  appEvents.emit('homeworkList', { type: 'statusRefresh', id: homeworkId })
  return navigateBackOrHome()
}
