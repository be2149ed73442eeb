/*
 * Checks how a check-in form is made new, read from a stored task, turned back into a request body
 * and previewed. Stored tasks go through formOfTask and then taskOf or snapshotOf, so the cases
 * cover the round trip as well as the single conversions. The present is fixed at Thursday 5 March
 * 2026, 09:45.
 */
import { describe, expect, it, onTestFinished } from 'vitest'
import type { CheckinTask } from '@/api/checkin/checkinTasks'
import { formatSelectedClassNames } from '@/components/homework/pupilPreview/pupilView'
import { createPictureList } from '@/utils/pictures/pictureList'
import { ofTask } from './previews'
import { formOfTask, newForm, snapshotOf, taskOf, withStart } from './taskForm'

const thursday = new Date(2026, 2, 5, 9, 45).getTime()
const fresh = newForm('语文', thursday)

it('names a new task by its day and subject', () => {
  expect(fresh.taskTitle).toBe('03月05日(周四)语文打卡任务')
  expect(newForm('', thursday).taskTitle).toBe('03月05日(周四)打卡任务')
})

describe('a stored task', () => {
  const task = (fields: object) => formOfTask(fields as CheckinTask)

  it('may have fields missing', () => {
    expect(task({ title: '晨读', weekdays: [], publishTime: '', attachments: null })).toMatchObject(
      {
        taskTitle: '晨读',
        taskRequirement: '',
        submitType: 'UNLIMITED',
        attachFiles: [],
        schedule: { ...fresh.schedule },
        allowLateSubmit: false,
        reminderEnabled: false,
        reminderTime: '19:30',
      },
    )
  })

  it.each([
    ['SIGNATURE', 'SIGNATURE'],
    ['NO_ONLINE', 'UNLIMITED'],
  ])('that asks for %s is saved with %s', (submitType, saved) => {
    // NO_ONLINE is no key of submitTypeNames, so the form falls back to UNLIMITED; SIGNATURE is
    // one and is kept, though it is not offered.
    expect(taskOf(task({ submitType })).submitType).toBe(saved)
  })

  it('is saved as it was loaded', () => {
    const stored = {
      title: '晨读',
      description: '读十分钟',
      submitType: 'AUDIO',
      publishTime: '2026-03-06 07:30:00',
      targetDays: 14,
      weekdays: [1, 3],
      allowLateSubmit: true,
      enablePetReward: false,
      enableRank: true,
      reminderTime: '18:05',
    }
    const voice = { url: 'https://files.test/a.mp3', name: '录音1', type: 'AUDIO' }
    // The start passes through milliseconds and comes back as the same text. The body carries just
    // url, name and type of an attachment, so the duration is gone.
    expect(taskOf(task({ ...stored, attachments: [{ ...voice, duration: 3 }] }))).toEqual({
      ...stored,
      classIds: [],
      subject: '打卡',
      attachments: [voice],
    })
  })
})

it('begins at once when its start has passed', () => {
  const startAt = (publishTime: number | null) => ({
    ...fresh,
    schedule: { ...fresh.schedule, publishTime },
  })
  // One millisecond past the start is enough to clear it, which gives the fresh form again, as its
  // start is null.
  expect(withStart(startAt(thursday - 1), thursday)).toEqual(fresh)
  expect(withStart(startAt(thursday + 1), thursday)).toEqual(startAt(thursday + 1))
})

it('previews a recording that is not uploaded yet', () => {
  const voices = createPictureList({ draftId: 'form_voices', store: async () => '' })
  onTestFinished(() => voices.close())
  // Not awaited: the snapshot is taken while the recording is still unsent, and has to show it
  // under its local path.
  void voices.add([{ path: 'tmp/1/a.mp3', name: '录音1', duration: 3 }])
  expect(snapshotOf({ ...fresh, attachmentsId: 'form' }).attachments).toEqual([
    { type: 'AUDIO', name: '录音1', url: 'tmp/1/a.mp3', duration: 3 },
  ])
})

it('previews a running task from its first day on, whenever it was published', () => {
  const form = snapshotOf(formOfTask({ publishTime: '2026-03-05 16:17:00' }))
  const previewed = (openedDays: number) =>
    ofTask(form, { className: '一班', startDate: '2026-03-06', openedDays })
  // With no opened day, ofTask keeps the publish time on the 5th; with two, the midnight that
  // begins 6 March replaces it.
  expect(previewed(0).clockSettings).toEqual(form.clockSettings)
  expect(previewed(2).clockSettings.publishTime).toBe(new Date(2026, 2, 6).getTime())
  expect(formatSelectedClassNames(previewed(2))).toBe('一班')
})
