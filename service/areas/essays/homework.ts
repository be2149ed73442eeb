import type { EssayLanguage, EssayQuestion } from '@/api/questions/questions'
import { cardFields, gradingCounts } from '@service/school/homework/cards'
import { isPublished, type Homework } from '@service/school/homework/homework'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { homeworkType, taskKind } from '@service/school/taskTypes'
import { essays } from './records'

export interface EssayDetails {
  subject: EssayLanguage
  /** A copy of the question. None: graded by the general standard, without a score. */
  questionInfo: EssayQuestion | null
}

export const essayHomework = defineHomeworkKind<EssayDetails>({
  name: 'EssayHomework',
  dataType: taskKind.essayHomework,
  label: '作文作业',
  order: 40,
  deletePath: '/user/homework/manage/:id',
  toCard: ({ state, clock }, homework) => ({
    homeworkInfo: {
      ...cardFields(state, homework),
      ...gradingCounts(state, homework, essays),
      correctType: 'Zw',
      correctTypeStr: '作文作业',
      type: homeworkType.essay,
      name: homework.name,
      questionInfo: { ...homework.details.questionInfo, subject: homework.details.subject },
      published: isPublished(clock, homework),
      deadline: homework.deadline,
    },
  }),
})

/** The record that the teacher reads and edits. */
export const essayHomeworkFields = ({
  details: { subject, questionInfo },
}: Homework<EssayDetails>) => ({ type: homeworkType.essay, subject, questionInfo })
