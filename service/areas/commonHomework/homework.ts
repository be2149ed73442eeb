/*
 * Defines the kind of homework that a teacher marks by hand, and the two forms in which it is sent
 * out: toCard gives the summary for a card, toCommonRecord the full record for reading and
 * editing. Both work out the publish status from the clock at each call, so nothing has to be
 * updated when the publish time comes.
 */
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import type { Service } from '@service/core/service'
import { classes, labelOfClass, pupilsOf } from '@service/school/classes'
import { cardFields, publishStatusOf, submissionCounts } from '@service/school/homework/cards'
import type { Homework } from '@service/school/homework/homework'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { attachmentsWithHost } from '@service/school/works/attachments'
import { taskKind } from '@service/school/taskTypes'
import { commonWorks } from './records'

export interface CommonDetails {
  subject: string
  description: string
  /**
   * NO_ONLINE and ONSITE_CHECK keep awaitHandIns from handing anything in.
   */
  submitType: string
  attachFiles: AttachFile[]
  answers: { content: string; attachFiles: AttachFile[] }
}

/**
 * A function and not a constant, so that each homework gets arrays and an answers object of its
 * own to change.
 */
export const noDetails = (): CommonDetails => ({
  subject: '语文',
  description: '',
  submitType: 'UNLIMITED',
  attachFiles: [],
  answers: { content: '', attachFiles: [] },
})

/** Homework that the teacher reads and comments on without AI. */
export const commonHomework = defineHomeworkKind<CommonDetails>({
  name: 'NormalHomework',
  dataType: taskKind.commonHomework,
  label: '普通作业',
  order: 70,
  deletePath: '/user/smartGrading/homework/:id',
  // The submission counts are taken from commonWorks at each call, so a new work shows up without
  // the homework being touched.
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

/** The record that the teacher reads and edits. */
export function toCommonRecord(
  call: Pick<Service, 'state' | 'clock' | 'urlOf'>,
  homework: Homework<CommonDetails>,
): SmartGradingHomework {
  const { id, classId, creatorId, name, details, publishTime } = homework
  const { attachFiles, answers } = details
  // The order matters: attachFiles and answers must follow the spread details, so that the
  // versions with full file addresses replace the stored ones. The class name relies on the class
  // of the homework still being there.
  return {
    id,
    userId: creatorId,
    classId,
    className: labelOfClass(classes(call.state).get(classId)!),
    name,
    ...details,
    attachFiles: attachmentsWithHost(call, attachFiles),
    answers: { ...answers, attachFiles: attachmentsWithHost(call, answers.attachFiles) },
    correctType: 'MANUAL',
    deadline: homework.deadline,
    // Like the real service, it writes this one with a T.
    publishTime: publishTime?.replace(' ', 'T') ?? null,
    remindTime: homework.remindTime,
    publishStatus: publishStatusOf(call.clock, homework),
    settings: homework.settings,
    createTime: homework.createTime,
    totalNum: pupilsOf(call.state, classId).length,
  }
}
