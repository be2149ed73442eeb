import type { HomeworkCounts } from '@/components/tasks/taskMessages'
import { appEvents } from '@/platform/appEvents'
import { navigateBackOrHome } from '@/platform/pages'
import type { ReportedCounts } from './usePupilList'

declare module '@/platform/appEvents' {
  interface AppEvents {
    /**
     * The teacher has left the page of a homework, whose counts may have changed, or has deleted one
     * at this place of the list.
     */
    homeworkList: { type: 'statusRefresh'; id: string } | { type: 'deleteHomework'; key: number }
  }
}

interface NamedHomework extends Pick<HomeworkCounts, 'deadline' | 'publishStatus'> {
  homeworkId: string
  name?: string | null
  className?: string | null
}

/** The message `updateHomeworkItem` to the card that opened the page. */
export function countsMessage(
  { homeworkId, name, className, deadline, publishStatus }: NamedHomework,
  { submittedCount, notSubmittedCount, submitRate, correctedNum }: Partial<ReportedCounts>,
): HomeworkCounts {
  const submitNum = submittedCount ?? 0
  const unSubmitNum = notSubmittedCount ?? 0
  return {
    homeworkId,
    name: name ?? '',
    className: className ?? '',
    deadline,
    publishStatus,
    submitNum,
    unSubmitNum,
    totalNum: submitNum + unSubmitNum,
    submitRate: submitRate ?? '',
    correctedNum,
    correctNum: correctedNum,
  }
}

export function leaveHomework(homeworkId: string) {
  appEvents.emit('homeworkList', { type: 'statusRefresh', id: homeworkId })
  return navigateBackOrHome()
}
