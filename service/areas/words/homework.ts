import { cardFields, gradingCounts } from '@service/school/homework/cards'
import { isPublished, type Homework } from '@service/school/homework/homework'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { homeworkType, taskKind } from '@service/school/taskTypes'
import type { Exercise } from '@service/school/works/exercises'
import { wordWorks } from './records'

export type WordDetails = Pick<Exercise, 'correctType' | 'correctTypeStr'>

export const wordHomework = defineHomeworkKind<WordDetails>({
  name: 'WordHomework',
  dataType: taskKind.wordHomework,
  label: '字词作业',
  order: 50,
  deletePath: '/user/homework/manage/:id',
  toCard: ({ state, clock }, homework) => ({
    homeworkInfo: {
      ...cardFields(state, homework),
      ...gradingCounts(state, homework, wordWorks),
      correctType: homework.details.correctType,
      correctTypeStr: homework.details.correctTypeStr,
      type: homeworkType.word,
      name: homework.name,
      published: isPublished(clock, homework),
      deadline: homework.deadline,
    },
  }),
})

/** The record that the teacher reads and edits. */
export const wordHomeworkFields = ({ details }: Homework<WordDetails>) => ({
  type: homeworkType.word,
  correctType: details.correctType,
})
