import { cardFields, publishStatusOf, submissionCounts } from '@service/school/homework/cards'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { taskKind } from '@service/school/taskTypes'
import { defineWorks } from '@service/school/works/works'

export const commonWorks = defineWorks()

/** Homework that the teacher reads and comments on without AI. */
export const commonHomework = defineHomeworkKind<null>({
  name: 'NormalHomework',
  dataType: taskKind.commonHomework,
  label: '普通作业',
  order: 70,
  deletePath: '/user/smartGrading/homework/:id',
  toCard: ({ state, clock }, homework) => ({
    smartHomeworkInfo: {
      ...cardFields(state, homework),
      ...submissionCounts(state, homework, commonWorks),
      correctType: 'NormalHomework',
      name: homework.name,
      publishStatus: publishStatusOf(clock, homework),
      deadline: homework.deadline,
    },
  }),
})
