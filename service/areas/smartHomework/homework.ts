import { cardFields, gradingCounts, publishStatusOf } from '@service/school/homework/cards'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { taskKind } from '@service/school/taskTypes'
import { smartWorks } from './records'

export interface SmartDetails {
  /** None: the pages are graded without one. */
  referenceAnswer?: {
    id: string
    /** "Analysis" while the service is still reading it. */
    analysisStatus: string
  }
}

/** Homework that is graded by AI. */
export const smartHomework = defineHomeworkKind<SmartDetails>({
  name: 'SmartHomework',
  dataType: taskKind.smartHomework,
  label: 'AI批改作业',
  order: 60,
  deletePath: '/user/smartGrading/homework/:id',
  toCard: ({ state, clock }, homework) => ({
    smartHomeworkInfo: {
      ...cardFields(state, homework),
      ...gradingCounts(state, homework, smartWorks),
      correctType: 'SmartHomework',
      name: homework.name,
      publishStatus: publishStatusOf(clock, homework),
      // Absent here and null for essays: the app has to accept both.
      deadline: homework.deadline ?? undefined,
      questionId: homework.details.referenceAnswer?.id,
      analysisStatus: homework.details.referenceAnswer?.analysisStatus,
    },
  }),
})
