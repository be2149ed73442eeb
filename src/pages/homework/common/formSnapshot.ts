import type { ClassRecord } from '@/api/classes/classes'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { ofType, toAttachFiles } from '@/components/attachments/attachFiles'
import { answersDraftId, voiceDraftId } from '@/components/attachments/drafts'
import type {
  AttachmentLists,
  PreviewedCommonForm,
  StoredForm,
} from '@/components/homework/pupilPreview/previewedForms'
import { attachmentsIn } from '@/components/homework/pupilPreview/pupilView'
import { readSubmitType, submitTypeLabel } from '@/components/homework/submitTypes'
import { draftKey } from '@/platform/drafts'
import { picturesOf } from '@/utils/pictures/pictureList'
import type { CommonForm } from './commonForm'
import { restoredTimes, storedTimes, type StoredTimes } from './commonTimes'

type Switches = Pick<CommonForm, 'notifyAfterSubmit' | 'allowResubmit' | 'enableHomeworkReward'>

/** The form as drafts and previews store it. */
export interface CommonHomeworkFormSnapshot extends PreviewedCommonForm {
  isHomeworkNameTouched?: boolean
  config?: StoredTimes & Partial<Switches> & { contentVisibility?: '相互不可见' }
  answers?: { content?: string; attachFiles?: AttachFile[] }
  answerPhotoList?: AttachmentLists['homeworkPhotoList']
  answerVoiceAttachmentList?: AttachmentLists['voiceAttachmentList']
  answerVideoAttachmentList?: AttachmentLists['videoAttachmentList']
  answerFileAttachmentList?: AttachmentLists['fileAttachmentList']
  attachmentsId?: string
}

export const createDraftKey = draftKey<StoredForm<CommonHomeworkFormSnapshot>>(
  'homework_common_create_draft_v1',
)

export function toSnapshot(
  form: CommonForm,
  classList: ClassRecord[],
  now: number,
): CommonHomeworkFormSnapshot {
  const { attachmentsId, classIds } = form
  const answerLists = listsOf(form.answers.attachFiles, answersDraftId(attachmentsId))
  return {
    homeworkName: form.taskTitle,
    isHomeworkNameTouched: form.isHomeworkNameTouched,
    currentSubject: form.currentSubject,
    classList,
    homeworkDescription: form.taskRequirement,
    classIds,
    checkboxValue: classIds,
    currentSubmitType: submitTypeLabel(form.submitType),
    config: {
      ...storedTimes(form.times, now),
      notifyAfterSubmit: form.notifyAfterSubmit,
      contentVisibility: '相互不可见',
      allowResubmit: form.allowResubmit,
      enableHomeworkReward: form.enableHomeworkReward,
    },
    ...listsOf(form.attachFiles, attachmentsId),
    answers: { ...form.answers, attachFiles: toAttachFiles(form.answers.attachFiles) },
    answerPhotoList: answerLists.homeworkPhotoList,
    answerVoiceAttachmentList: answerLists.voiceAttachmentList,
    answerVideoAttachmentList: answerLists.videoAttachmentList,
    answerFileAttachmentList: answerLists.fileAttachmentList,
    attachmentsId,
  }
}

/** Recordings that aren't uploaded yet are listed too, with their local file. */
function listsOf(files: AttachFile[], draftId: string): Required<AttachmentLists> {
  const named = (type: AttachFile['type']) =>
    ofType(files, type).map(({ name, url }) => ({ name, url }))
  const voices = ofType(files, 'AUDIO').map(({ name, url, duration }) => ({ name, url, duration }))
  const unsent = picturesOf(voiceDraftId(draftId))
    .filter(({ url }) => !url)
    .map(({ name, path, duration }) => ({ name, localUrl: path, duration }))
  return {
    homeworkPhotoList: ofType(files, 'IMAGE').map(({ url }) => ({ imgUrl: url })),
    voiceAttachmentList: [...voices, ...unsent],
    videoAttachmentList: named('VIDEO'),
    fileAttachmentList: named('ELECTRONIC_FILE'),
  }
}

/** A new form with what a draft has stored. What wasn't uploaded waits under its `attachmentsId`. */
export function restoredForm(
  fresh: CommonForm,
  data: CommonHomeworkFormSnapshot,
  savedAt: number,
  now: number,
): CommonForm {
  const { config = {}, classIds } = data
  return {
    ...fresh,
    taskTitle: data.homeworkName ?? '',
    isHomeworkNameTouched: Boolean(data.isHomeworkNameTouched),
    currentSubject: data.currentSubject || fresh.currentSubject,
    isSubjectFixed: true,
    taskRequirement: data.homeworkDescription ?? '',
    attachFiles: toAttachFiles(attachmentsIn(data)),
    answers: {
      content: data.answers?.content ?? '',
      attachFiles: toAttachFiles(
        attachmentsIn({
          homeworkPhotoList: data.answerPhotoList,
          voiceAttachmentList: data.answerVoiceAttachmentList,
          videoAttachmentList: data.answerVideoAttachmentList,
          fileAttachmentList: data.answerFileAttachmentList,
        }),
      ),
    },
    attachmentsId: data.attachmentsId || fresh.attachmentsId,
    submitType: readSubmitType(data.currentSubmitType) ?? fresh.submitType,
    classIds: Array.isArray(classIds) ? classIds.map(String) : [],
    times: restoredTimes(config, savedAt, now),
    notifyAfterSubmit: config.notifyAfterSubmit ?? fresh.notifyAfterSubmit,
    allowResubmit: config.allowResubmit ?? fresh.allowResubmit,
    enableHomeworkReward: config.enableHomeworkReward ?? fresh.enableHomeworkReward,
  }
}
