import type { EssayLanguage, EssayQuestion } from '@/api/questions/questions'
import { withLabels } from '@service/areas/questions/records'
import { readCopiedQuestion } from '@service/areas/questions/validation'
import { fieldsOf } from '@service/core/http/fields'
import { cardFields, gradingCounts } from '@service/school/homework/cards'
import { isPublished, type Homework } from '@service/school/homework/homework'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { homeworkType, taskKind } from '@service/school/taskTypes'
import { essays } from './records'

export interface EssayDetails {
  subject: EssayLanguage
  /** A copy of the question. None: graded by the general standard, without a score. */
  questionInfo: EssayQuestion | null
  /** Of a homework for second drafts: the one that has the first. */
  firstDraftId?: string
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
      questionInfo: homework.details.questionInfo,
      published: isPublished(clock, homework),
      deadline: homework.deadline,
    },
  }),
})

/**
 * Changes the homework's own copy; the question it was copied from stays, and so does what essays
 * were graded against. Left out, nothing changes; null is the general standard.
 */
export function changeQuestion({ details }: Homework<EssayDetails>, sent: unknown) {
  if (sent === undefined) return
  details.questionInfo = sent
    ? withLabels(readCopiedQuestion(fieldsOf(sent), details.questionInfo))
    : null
}

/** The record that the teacher reads and edits. */
export const essayHomeworkFields = ({
  details: { subject, questionInfo },
}: Homework<EssayDetails>) => ({ type: homeworkType.essay, subject, questionInfo })
