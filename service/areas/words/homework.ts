/*
 * Defines word homework as a kind of homework and prepares what the teacher sees of it. The
 * details hold only the id of the question, which is looked up at each reading, so later edits of
 * the question show up in homework already given. Where no question is found, the type kept in the
 * details stands in for it.
 */
import type { QuestionZcType } from '@/api/words/zcType'
import {
  forms,
  typeNames,
  wordQuestions,
  type WordQuestion,
} from '@service/areas/wordQuestions/records'
import type { State } from '@service/core/state'
import { cardFields, gradingCounts } from '@service/school/homework/cards'
import { isPublished, type Homework } from '@service/school/homework/homework'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { homeworkType, taskKind } from '@service/school/taskTypes'
import type { Exercise } from '@service/school/works/exercises'
import { wordWorks, type Generation } from './records'

/**
 * `questionType` is stored beside the id because homework may have no question to read it from.
 */
export interface WordDetails extends Pick<Exercise, 'correctType' | 'correctTypeStr'> {
  generation: Generation
  questionType: QuestionZcType
  /** Empty: the default standard. */
  questionId: string
}

export const wordHomework = defineHomeworkKind<WordDetails>({
  name: 'WordHomework',
  dataType: taskKind.wordHomework,
  label: '字词作业',
  order: 50,
  deletePath: '/user/homework/manage/:id',
  // Built anew from the current state and clock, so the counts and the published flag are not
  // stored with the card.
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

/** The question that the homework is about, even if it is a colleague's. */
export const questionOf = (state: State, { details }: Homework<WordDetails>) =>
  wordQuestions(state).get(details.questionId)

/** The record that the teacher reads and edits. */
export function wordHomeworkFields(state: State, homework: Homework<WordDetails>) {
  // The generation decides whether the teacher sees a grading type at all.
  const { generation, correctType, questionType } = homework.details
  // May be undefined. The id and name then become empty strings, and `createTime` and
  // `contentJson` are undefined, which JSON leaves out.
  const question = questionOf(state, homework)
  return {
    type: homeworkType.word,
    // Homework that is graded the first way has none.
    correctType: generation === 1 ? '' : correctType,
    zcQuestionId: question?.id ?? '',
    questionInfo: {
      id: question?.id ?? '',
      type: question?.type ?? questionType,
      typeStr: typeNames[question?.type ?? questionType],
      name: question?.name ?? '',
      createTime: question?.createTime,
      contentJson: question && JSON.stringify(contentOf(question)),
    },
  }
}

/**
 * The same merge as in the detail route of a question: derived fields win over fields of the same
 * name in the record.
 */
const contentOf = ({ form, record }: WordQuestion) => ({
  ...record,
  ...forms[form].derived?.(record),
})
