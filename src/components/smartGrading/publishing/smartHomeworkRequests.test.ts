/*
 * Checks what is sent for new and edited homework, what the lists are told afterwards, and when a
 * homework counts as published or its publish time is locked. The cases share one fixed moment and
 * one content, so expected titles, times and reminders all follow from `now`. Edits run the whole
 * path: stored homework to form settings, form to request, request to list message.
 */
import { describe, expect, it } from 'vitest'
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import { normalizeAnswerConfig } from '@/components/smartGrading/answerConfig'
import { changedSmartHomework, editMessage, newSmartHomework } from './smartHomeworkRequests'
import {
  isAlreadyPublished,
  newSettings,
  publishTimeLock,
  settingsOfHomework,
  type SmartHomeworkContent,
} from './smartHomeworkForm'

/**
 * Months count from 0, so this is 7 March 2025, 09:45:20 local time. It is a Friday, which the
 * default titles below spell out.
 */
const now = new Date(2025, 2, 7, 9, 45, 20).getTime()
const context = { mode: 'common', now } as const
/** The service's ids may be numbers. */
const questionVO = { id: 7 as unknown as string, settings: { answerDisplayTime: 1 } }

const content: SmartHomeworkContent = {
  taskTitle: '',
  taskRequirement: '书写工整',
  currentSubject: '数学',
  attachFiles: [],
  uploadAnswerConfig: normalizeAnswerConfig({ viewAnswerMode: 'alwaysNo' }),
  scoreSetting: 'NO_SCORE',
  classIds: ['3', '4'],
  settings: {
    ...newSettings(),
    deadlineTime: '2025-03-08 22:00:00',
    // It has passed.
    reminderEnabled: true,
    reminderTime: '2025-03-07 08:00:00',
    checkMode: true,
  },
}
/**
 * The id is the text "7" in the config but the number 7 in the question, so the cases below show
 * which of the two is sent.
 */
const answered = {
  ...content,
  uploadAnswerConfig: normalizeAnswerConfig({ questionId: '7', questionVO }),
}

describe('a new homework', () => {
  // Shared by both kinds of page. `addToWrongBook` and the fields on showing the answer differ, so
  // each case adds its own.
  const settings = {
    notifyOnSubmit: false,
    allowResubmit: false,
    checkMode: true,
    enableHomeworkReward: true,
    autoExcellentOnFullScore: true,
    viewAnswerTime: 2,
    scoreSetting: 'NO_SCORE',
  }
  // The empty title becomes the default one, `classId` is the first of the two classes, and the
  // reminder is null because 08:00 lies before `now`.
  const dto = {
    classId: '3',
    name: '03月07日(周五)数学任务',
    description: '书写工整',
    correctType: 'MANUAL',
    submitType: 'IMAGE',
    subject: '数学',
    attachFiles: [],
    deadline: '2025-03-08 22:00:00',
    publishTime: '2025-03-07 09:45:20',
    remindTime: null,
  }

  it('sends what the teacher chose', () => {
    // Publishing at once sends the time of `now`, and `answerDisplayTime` repeats it.
    expect(newSmartHomework(content, context)).toEqual({
      classIds: ['3', '4'],
      dto: {
        ...dto,
        settings: {
          ...settings,
          addToWrongBook: true,
          answerDisplayType: 1,
          answerDisplayTime: '2025-03-07 09:45:20',
        },
      },
    })
    expect(newSmartHomework(answered, { ...context, mode: 'sample' })).toMatchObject({
      questionId: '7',
      dto: { questionId: '7', questionDTO: questionVO },
    })
  })

  it('sends less from the page of free stacks', () => {
    // `toEqual` also fails on extra fields: `addToWrongBook`, `answerDisplayTime` and the outer
    // `questionId` must be missing here. `answerDisplayType` is 2, the value of `viewAnswerTime`,
    // where the other page sends 1.
    const sent = newSmartHomework(answered, { mode: 'sample', now, isFreeUpload: true })
    expect(sent).toEqual({
      classIds: ['3', '4'],
      dto: {
        ...dto,
        name: '03月07日(星期五)数学任务',
        questionId: 7,
        settings: { ...settings, answerDisplayType: 2 },
      },
    })
  })

  it('sends a reminder only while it is on', () => {
    // Later than `now` and before the deadline, so only the switch decides.
    const reminderTime = '2025-03-08 21:00:00'
    const remindTimeOf = (reminderEnabled: boolean) => {
      const times = { ...content.settings, reminderEnabled, reminderTime }
      return newSmartHomework({ ...content, settings: times }, context).dto.remindTime
    }
    expect([remindTimeOf(true), remindTimeOf(false)]).toEqual([reminderTime, null])
  })
})

describe('an edited homework', () => {
  // `petName` and `teacherNote` stand for fields that the form does not know, and the T in the
  // times must become a blank.
  const stored = {
    id: '12',
    classId: '4',
    name: '练习',
    publishTime: '2025-03-09T08:00:00',
    publishStatus: 'Un_Publish',
    deadline: '2025-03-10T22:00:30',
    settings: { petName: '小白', answerDisplayTime: '2025-03-09 08:00:00' },
    createTime: '2025-03-06 08:00:00',
    teacherNote: '旧',
  } as SmartGradingHomework

  // Starts from the settings that the form would show for this homework. Settings in `changes`
  // replace them as a whole.
  const edit = (homework: SmartGradingHomework, changes: Partial<SmartHomeworkContent> = {}) => {
    const settings = settingsOfHomework(homework)
    return changedSmartHomework(homework, { ...content, settings, ...changes }, context)
  }

  it('keeps its class, its times and whatever the form does not know', () => {
    // Class "4" stays although the content lists "3" first. Rewards are off because the stored
    // settings lack that field, unlike the two below it, which default to true.
    expect(edit(stored)).toMatchObject({
      id: '12',
      userId: '',
      classId: '4',
      publishTime: '2025-03-09 08:00:00',
      deadline: '2025-03-10 22:00:30',
      remindTime: null,
      createTime: '2025-03-06 08:00:00',
      updateTime: '2025-03-07 09:45:20',
      questionId: '',
      teacherNote: '旧',
      settings: {
        petName: '小白',
        answerDisplayTime: '2025-03-09 08:00:00',
        enableHomeworkReward: false,
        autoExcellentOnFullScore: true,
        addToWrongBook: true,
      },
    })
  })

  it('tells the lists whether it is published now', () => {
    const statusOf = (homework: SmartGradingHomework, changes?: Partial<SmartHomeworkContent>) =>
      editMessage(edit(homework, changes), now).publishStatus
    expect(statusOf(stored)).toBe('Un_Publish')
    // New settings publish at once, so the time sent equals `now` and counts as reached.
    expect(statusOf(stored, { settings: newSettings() })).toBe('Published')
    // Without a stored time the publish time is locked and stays null, which the message reads as
    // published.
    const published = { ...stored, publishTime: null, publishStatus: 'Published' }
    expect(edit(published).publishTime).toBeNull()
    expect(statusOf(published)).toBe('Published')
  })
})

// Each row holds the stored homework, the time chosen in the form, whether pupils have it, and the
// lock. A stored status outweighs the time: the fourth row is still unpublished although "at once"
// is chosen. The last two have no status, so the time decides, and nothing is locked.
it.each([
  [undefined, '立即发布', false, undefined],
  [
    { publishStatus: 'Published', publishTime: null },
    '立即发布',
    true,
    '立即发布的作业不可修改发布时间',
  ],
  [
    { publishStatus: 'Published', publishTime: '2025-03-01 08:00:00' },
    '2025-03-01 08:00:00',
    true,
    '已发布作业不可修改发布时间',
  ],
  [
    { publishStatus: 'Un_Publish', publishTime: '2025-03-09 08:00:00' },
    '立即发布',
    false,
    undefined,
  ],
  [{ publishTime: '2025-03-09 08:00:00' }, '2025-03-09 08:00:00', false, undefined],
  [{ publishTime: '2025-03-01 08:00:00' }, '2025-03-01 08:00:00', true, undefined],
])('of %o, due at %s, pupils have: %s', (stored, publishTime, isPublished, lock) => {
  expect(isAlreadyPublished(stored, publishTime, now)).toBe(isPublished)
  expect(publishTimeLock(stored)).toBe(lock)
})
