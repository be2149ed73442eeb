import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import type { Context, Service } from '@service/core/service'
import type { State } from '@service/core/state'
import { classes, labelOfClass, pupilsOf } from '@service/school/classes'
import { cardFields, gradingCounts, publishStatusOf } from '@service/school/homework/cards'
import type { Homework } from '@service/school/homework/homework'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { taskKind } from '@service/school/taskTypes'
import { smartWorks } from './records'
import { referenceAnswers, withAnswerHost } from './referenceAnswers'

export interface SmartDetails {
  subject: string
  description: string
  attachFiles: AttachFile[]
  answers: SmartGradingHomework['answers']
  /** The reference answer. Empty: the pages are graded without one. */
  questionId: string
}

export const noDetails = (): SmartDetails => ({
  subject: '语文',
  description: '',
  attachFiles: [],
  answers: { content: '', attachFiles: [] },
  questionId: '',
})

export const answerOf = (state: State, { details }: Homework<SmartDetails>) =>
  referenceAnswers(state).get(details.questionId)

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
      questionId: homework.details.questionId || undefined,
      analysisStatus: answerOf(state, homework)?.analysisStatus ?? undefined,
    },
  }),
})

/** The record that the teacher reads and edits. */
export function toRecord(
  { state, clock, urlOf }: Context & Pick<Service, 'urlOf'>,
  homework: Homework<SmartDetails>,
): SmartGradingHomework {
  const { id, classId, creatorId, name, details } = homework
  const answer = answerOf(state, homework)
  return {
    id,
    userId: creatorId,
    classId,
    className: labelOfClass(classes(state).get(classId)!),
    name,
    ...details,
    // The samples are stored here, before the address of the storage is known.
    attachFiles: details.attachFiles.map((file) => ({
      ...file,
      url: file.url?.startsWith('/') ? urlOf(file.url) : file.url,
    })),
    correctType: 'MANUAL',
    submitType: 'IMAGE',
    deadline: homework.deadline,
    // Like the real service, it writes this one with a T.
    publishTime: homework.publishTime?.replace(' ', 'T') ?? null,
    remindTime: homework.remindTime,
    publishStatus: publishStatusOf(clock, homework),
    questionVO: answer ? withAnswerHost({ urlOf }, answer) : null,
    analysisStatus: answer?.analysisStatus,
    remark: answer?.remark,
    settings: homework.settings,
    createTime: homework.createTime,
    totalNum: pupilsOf(state, classId).length,
  }
}
