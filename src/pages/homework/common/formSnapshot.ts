/*
 * Turns the form into the plain data that the previews show. The attachments are split by type
 * into lists with just the fields needed there. The voice list joins two sources: recordings
 * already among the attached files, and unsent ones looked up by `attachmentsId`.
 */
import type { ClassRecord } from '@/api/classes/classes'
import { ofType } from '@/components/attachments/attachFiles'
import { unsentVoices } from '@/components/attachments/drafts'
import type { CommonHomeworkFormSnapshot } from '@/components/homework/pupilPreview/previewedForms'
import { submitTypeLabel } from './submitTypes'
import { shownDayTime } from '@/components/homework/times/timeTexts'
import type { CommonForm } from './commonForm'

/** What the previews show of the form. */
export function toSnapshot(
  { attachFiles, attachmentsId, ...form }: CommonForm,
  classList: ClassRecord[],
  now: number,
): CommonHomeworkFormSnapshot {
  // Videos and files share this shape; photos are mapped apart because their address is renamed to
  // `imgUrl`.
  const named = (type: 'VIDEO' | 'ELECTRONIC_FILE') =>
    ofType(attachFiles, type).map(({ name, url }) => ({ name, url }))
  // Attached recordings carry `url` and unsent ones `localUrl`, in that order, so a reader of the
  // voice list has to accept either.
  return {
    homeworkName: form.taskTitle,
    currentSubject: form.currentSubject,
    homeworkDescription: form.taskRequirement,
    classList,
    classIds: form.classIds,
    currentSubmitType: submitTypeLabel(form.submitType),
    config: {
      deadlineTime: shownDayTime(form.deadlineTime, now),
      publishTime: form.publishTime,
    },
    homeworkPhotoList: ofType(attachFiles, 'IMAGE').map(({ url }) => ({ imgUrl: url })),
    voiceAttachmentList: [
      ...ofType(attachFiles, 'AUDIO').map(({ name, url, duration }) => ({ name, url, duration })),
      ...unsentVoices(attachmentsId).map(({ name, path, duration }) => ({
        name,
        localUrl: path,
        duration,
      })),
    ],
    videoAttachmentList: named('VIDEO'),
    fileAttachmentList: named('ELECTRONIC_FILE'),
  }
}
