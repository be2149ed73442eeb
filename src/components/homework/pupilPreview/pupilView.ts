/*
 * Turns a stored homework form into the view that pupils get, for both kinds of homework. Each
 * view function fills gaps with the texts of `emptyView`, names the classes and brings the
 * attachments into one shape. Nothing is fetched or changed here: the result depends on the form
 * alone, whose lists may be missing.
 */
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { addressesOf } from '@/components/smartGrading/referencePictures'
import { classLabel } from '@/utils/text/classLabel'
import type {
  AttachmentLists,
  ChosenClasses,
  CommonHomeworkFormSnapshot,
  PreviewedSmartForm,
} from './previewedForms'

/** A homework as its pupils see it. */
export interface PupilView {
  title: string
  className: string
  submitType: string
  deadline: string
  requirement: string
  attachments: AttachFile[]
}

/**
 * A function, so that each caller gets an object and an attachment list of its own.
 */
export const emptyView = (): PupilView => ({
  title: '未命名作业',
  className: '',
  submitType: '',
  deadline: '',
  requirement: '暂无作业要求',
  attachments: [],
})

/** Pupils see the pages of the homework, never those with the answers. */
export function smartHomeworkView(form: PreviewedSmartForm): PupilView {
  // Without a config all three are undefined, and the homework has no pages.
  const { answerMode, homework, attachment } = form.uploadAnswerConfig ?? {}
  // Any mode but `separate`, also a missing one, reads `attachment`. `homeworkAnswer` and `answer`
  // are left alone, since they would show pupils the solution.
  const pages = addressesOf(answerMode === 'separate' ? homework : attachment)
  return {
    title: form.taskTitle || emptyView().title,
    className: formatSelectedClassNames(form),
    submitType: '图片',
    deadline: form.settings?.deadlineTime || '',
    requirement: form.taskRequirement || emptyView().requirement,
    attachments: pages.map((url) => ({ type: 'IMAGE', url })),
  }
}

export const commonHomeworkView = (form: CommonHomeworkFormSnapshot): PupilView => ({
  title: form.homeworkName || emptyView().title,
  className: formatSelectedClassNames(form),
  submitType: form.currentSubmitType || '不限方式',
  deadline: form.config?.deadlineTime || '',
  requirement: form.homeworkDescription || emptyView().requirement,
  attachments: attachmentsIn(form),
})

/** As one list, each with a name. */
function attachmentsIn(lists: AttachmentLists): AttachFile[] {
  // Pictures keep their address under `imgUrl`, but `attached` drops whatever has no `url`.
  const pictures = listOf(lists.homeworkPhotoList).map(({ imgUrl: url }) => ({ url }))
  // A recording that isn't uploaded yet can still be played from its local file. A missing or
  // unreadable duration becomes 0, and 75.9 becomes 75.
  const voices = listOf(lists.voiceAttachmentList).map(({ url, localUrl, name, duration }) => ({
    url: url || localUrl,
    name,
    duration: Math.floor(Number(duration) || 0),
  }))
  return [
    ...attached('IMAGE', '图片', pictures),
    ...attached('AUDIO', '录音', voices),
    ...attached('VIDEO', '视频', listOf(lists.videoAttachmentList)),
    ...attached('ELECTRONIC_FILE', '文件', listOf(lists.fileAttachmentList)),
  ]
}

/** 火箭班-三年级2班、三年级3班, in the order of the class list. */
export function formatSelectedClassNames(form: ChosenClasses): string {
  // An empty `classIds` counts as not chosen, so `checkboxValue` decides.
  const ids = listOf(form.classIds).length ? form.classIds : form.checkboxValue
  // Ids come as numbers or strings; compared as strings, 2 finds the class '2'.
  const chosen = new Set(listOf(ids).map(String))
  return listOf(form.classList)
    .filter(({ id }) => chosen.has(String(id)))
    .map(classLabel)
    .filter(Boolean)
    .join('、')
}

/**
 * Files without an address go first, so the numbers in the default names have no gaps: of two
 * videos, the first without a file, the second is 视频1.
 */
const attached = (
  type: AttachFile['type'],
  kind: string,
  files: Array<Partial<AttachFile>>,
): AttachFile[] =>
  files
    .filter((file): file is typeof file & { url: string } => Boolean(file.url))
    .map((file, index) => ({ ...file, type, name: file.name || kind + (index + 1) }))

/**
 * Also turns null, or anything else that isn't a list, into an empty one: a stored form may not
 * match its type.
 */
const listOf = <T>(value?: T[]): T[] => (Array.isArray(value) ? value : [])
