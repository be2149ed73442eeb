/*
 * Takes forms through the whole way from opening to sending, with the present fixed at 5 March
 * 2026, 14:37 local time. Stored homework goes through formOfHomework and drafts through
 * restoredForm; newCommonHomework or changedCommonHomework then makes the request that is
 * compared. Checking the two ends together shows what gets lost or altered between them. The last
 * test follows the same form into the snapshot for the previews.
 */
import { expect, it } from 'vitest'
import type { ClassRecord } from '@/api/classes/classes'
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import { chooseTime, commonReminders } from '@/components/homework/times/homeworkTimes'
import { formOfHomework, newForm, restoredForm } from './commonForm'
import { changedCommonHomework, newCommonHomework } from './commonRequests'
import { toSnapshot } from './formSnapshot'

const now = new Date(2026, 2, 5, 14, 37).getTime()
const picture = { type: 'IMAGE' as const, url: 'https://a.cn/题.jpg', name: '题.jpg' }
const voice = { type: 'AUDIO' as const, url: 'https://a.cn/1.mp3', name: '录音1', duration: 3 }

/**
 * The times come from newForm: at once, due the next evening at 22:00, with a reminder at 21:00.
 * The blanks and the line break are there to be trimmed.
 */
const form = {
  ...newForm('语文', now),
  taskTitle: ' 口算 ',
  isHomeworkNameTouched: true,
  attachFiles: [picture, voice],
  answers: { content: '见图\n', attachFiles: [picture] },
  submitType: 'AUDIO' as const,
  classIds: ['4'],
  allowResubmit: false,
}

it('publishes what was typed, without blanks around it', () => {
  // The whole request is compared, so a field that is added or left out fails here. Publishing at
  // once is sent as null, and the files get a size of 0.
  expect(newCommonHomework(form, now)).toEqual({
    classIds: ['4'],
    dto: {
      subject: '语文',
      name: '口算',
      description: '',
      deadline: '2026-03-06 22:00:00',
      publishTime: null,
      remindTime: '2026-03-06 21:00:00',
      correctType: 'MANUAL',
      submitType: 'AUDIO',
      attachFiles: [
        { ...picture, size: 0 },
        { ...voice, size: 0 },
      ],
      answers: { content: '见图', attachFiles: [{ ...picture, size: 0 }] },
      settings: {
        notifyOnSubmit: true,
        answersVisible: false,
        allowResubmit: false,
        enableHomeworkReward: true,
      },
    },
  })
})

it('saves what the form doesn’t know as it was', () => {
  // The submit type is an old code, which has to come out as ONSITE_CHECK. There is no reward
  // setting, which counts as false here, while the other two missing switches count as true.
  const stored = {
    id: '7',
    classId: '4',
    userId: '1',
    name: '口算',
    submitType: '4',
    status: 2,
    publishTime: '2026-03-04T08:00:00',
    deadline: '2026-03-06 22:00:00',
    settings: { answerDisplayType: 2, answersVisible: true, other: 1 },
    attachFiles: [
      { type: 'FILE', url: 'https://a.cn/a.pdf' },
      { ...voice, type: 'SIGNATURE' },
      voice,
    ],
  } as unknown as SmartGradingHomework
  const edited = formOfHomework(stored, now)
  expect(edited).toMatchObject({ classIds: ['4'], enableHomeworkReward: false })
  // The files are taken out to be compared exactly, since toMatchObject below passes over fields
  // that it doesn't name.
  const { attachFiles, ...sent } = changedCommonHomework(stored, edited, now)
  expect(sent).toMatchObject({
    id: '7',
    classId: '4',
    submitType: 'ONSITE_CHECK',
    status: 2,
    publishTime: '2026-03-04 08:00:00',
    remindTime: null,
  })
  // answersVisible and other are left out of the request. With no display time in the settings or
  // on the homework, the publish time takes its place.
  expect(sent.settings).toEqual({
    notifyOnSubmit: true,
    allowResubmit: true,
    enableHomeworkReward: false,
    answerDisplayType: 2,
    answerDisplayTime: '2026-03-04 08:00:00',
  })
  const size = { width: 0, height: 0 }
  // The SIGNATURE file is dropped, FILE becomes ELECTRONIC_FILE, and the missing name is taken
  // from the end of the URL. The recording now comes before the document, an order that
  // toAttachFiles makes, as attachmentsToEdit keeps the stored one.
  expect(attachFiles).toEqual([
    { ...voice, ...size },
    { type: 'ELECTRONIC_FILE', url: 'https://a.cn/a.pdf', name: 'a.pdf', ...size },
  ])
})

// At 14:37, a deadline of 15:30 leaves no full hour for a reminder. A bare date gets the present
// time of day, and a missing deadline becomes the default of the next evening, though without the
// default reminder.
it.each([
  // A reminder that has come already doesn't come again.
  ['2026-03-06T22:00:00', '2026-03-05 08:00:00', '2026-03-06 22:00:00', null],
  ['2026-03-06T22:00:00', '2026-03-06 08:00:00', '2026-03-06 22:00:00', '2026-03-06 08:00:00'],
  ['2026-03-05 15:30:00', '2026-03-05 14:30:00', '2026-03-05 15:30:00', null],
  ['2026-03-06', null, '2026-03-06 14:37:00', null],
  [null, null, '2026-03-06 22:00:00', null],
])('saves the deadline %s with the reminder %s', (deadline, remindTime, sent, reminder) => {
  const stored = { id: '7', classId: '4', deadline, remindTime }
  const changed = changedCommonHomework(stored, formOfHomework(stored, now), now)
  expect(changed).toMatchObject({ deadline: sent, publishTime: null, remindTime: reminder })
})

it.each([
  ['2026-03-09 18:00:00', true, '2026-03-09 17:00:00'],
  ['2026-03-09 18:00:00', false, null],
  ['2026-03-04 22:00:00', true, null],
])('restores a draft due at %s as it was, but for its reminder', (deadlineTime, on, remindTime) => {
  // The saved reminder has passed in both cases that have one, so a reminder that is sent can only
  // be a new proposal: 17:00 for a deadline of 18:00.
  const reminder = { reminderEnabled: on, reminderTime: on ? '2026-03-04 08:00:00' : '' }
  const draft = { ...form, taskTitle: '12月31日晚会', deadlineTime, ...reminder }
  // Only reminderTime may differ from the draft, so it is set apart here and judged by what is
  // sent. reminderEnabled stays true even for the deadline that has passed; it is hasReminder that
  // then makes the request say null.
  const { reminderTime, ...restored } = restoredForm(draft, now)
  expect({ ...restored, reminderTime: draft.reminderTime }).toEqual({
    ...draft,
    isSubjectTouched: true,
  })
  const { dto } = newCommonHomework({ ...restored, reminderTime }, now)
  expect(dto).toMatchObject({ deadline: deadlineTime, remindTime })
})

it('proposes the reminder again for the deadline that follows one that has passed', () => {
  const stored = {
    id: '7',
    classId: '4',
    deadline: '2026-03-04 22:00:00',
    remindTime: '2026-03-04 21:00:00',
  }
  // The stored remindTime keeps the reminder switched on although its deadline is over, which lets
  // the new deadline of 6 March, 22:00 bring one at 21:00.
  const edited = formOfHomework(stored, now)
  const later = new Date(2026, 2, 6, 22).getTime()
  const { changes } = chooseTime(edited, 'deadlineTime', later, { ...commonReminders, now })
  // chooseTime returns only the changes, so they are laid over the form before it is sent.
  expect(changedCommonHomework(stored, { ...edited, ...changes }, now)).toMatchObject({
    deadline: '2026-03-06 22:00:00',
    remindTime: '2026-03-06 21:00:00',
  })
})

it('shows the previews what pupils will see', () => {
  const classList = [{ id: '4', name: '火箭班' }] as ClassRecord[]
  // The snapshot keeps the title with its blanks; trimming happens only in the requests.
  expect(toSnapshot(form, classList, now)).toMatchObject({
    homeworkName: ' 口算 ',
    classList,
    classIds: ['4'],
    currentSubmitType: '录音',
    homeworkPhotoList: [{ imgUrl: picture.url }],
    voiceAttachmentList: [{ url: voice.url, duration: 3 }],
    config: { deadlineTime: '03/06星期五 22时00分', publishTime: '立即发布' },
  })
})
