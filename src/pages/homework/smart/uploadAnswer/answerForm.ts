import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import {
  buildAnswerSource,
  normalizeAnswerConfig,
  viewAnswerModeNumber,
  viewAnswerModeOf,
  type AnswerConfig,
} from '@/components/smartGrading/answerConfig'
import { isMerged, picturesOf } from '@/components/smartGrading/referencePictures'
import type { SavedAnswer } from '@/pages/homework/messages'

type Pages = Pick<AnswerConfig, 'homeworkAnswer' | 'attachment' | 'homework' | 'answer'>

export interface AnswerForm extends Pages {
  title: string
  answerMode: AnswerConfig['answerMode']
}

export type PageKind = keyof Pages

/** Pages that are asked for together. */
export interface PageSet {
  kind: PageKind
  title: string
  hint: string
  /** Shown when it has no more room. */
  full: string
  /** Shown when it is empty. */
  missing: string
}

export const pagesPerSet = 6

const answerHint = '用于给AI批改和学生查看'

/** What the teacher fills in, from top to bottom. */
export const pageSetsOf: Record<AnswerForm['answerMode'], PageSet[]> = {
  merged: [
    {
      kind: 'homeworkAnswer',
      title: '参考答案',
      hint: answerHint,
      full: '作业+答案最多上传6张图片',
      missing: '没有上传作业+答案',
    },
  ],
  separate: [
    {
      kind: 'answer',
      title: '参考答案',
      hint: answerHint,
      full: '答案最多上传6张图片',
      missing: '没有上传答案',
    },
    {
      kind: 'homework',
      title: '原卷',
      hint: '用于给AI批改的参考',
      full: '作业最多上传6张图片',
      missing: '没有上传作业',
    },
  ],
}

export const noPages = (): Pages => ({
  homeworkAnswer: [],
  attachment: [],
  homework: [],
  answer: [],
})

export const newAnswer = (today: string): AnswerForm => ({
  title: `${today}参考答案`,
  answerMode: 'separate',
  ...noPages(),
})

export function formOf(answer: ReferenceAnswer): AnswerForm {
  const { mergeFiles, attachFiles, homeworkFiles, answerFiles } = picturesOf(answer)
  return {
    title: answer.name ?? '',
    answerMode: isMerged(answer) ? 'merged' : 'separate',
    homeworkAnswer: mergeFiles,
    attachment: attachFiles,
    homework: homeworkFiles,
    answer: answerFiles,
  }
}

/** Why the answer cannot be saved yet. */
export function problemOf(form: AnswerForm): string | undefined {
  // The question paper is asked for first, although it is the second on the page.
  const sets = [...pageSetsOf[form.answerMode]].reverse()
  const empty = sets.find(({ kind }) => !form[kind].length)
  if (empty) return empty.missing
  const overfull = sets.find(({ kind }) => form[kind].length > pagesPerSet)
  if (overfull) return overfull.full
  // Nobody can add to these here, but a stored answer may have them.
  const hasTooMany = form.answerMode === 'merged' && form.attachment.length > pagesPerSet
  return hasTooMany ? '作业附件最多上传6张图片' : undefined
}

/** What this page has no controls for. */
const settingsOf = ({ settings }: ReferenceAnswer) => ({
  autoPublish: settings?.publishAfterAICorrect ?? true,
  viewAnswerMode: viewAnswerModeOf(settings?.answerDisplayTime),
})

/** The record to send. `stored` is the one that is edited; `now` is a time as the service has it. */
export function recordOf(
  form: AnswerForm,
  stored: ReferenceAnswer | undefined,
  now: string,
): ReferenceAnswer {
  const { autoPublish, viewAnswerMode } = settingsOf(stored ?? {})
  const source = buildAnswerSource(normalizeAnswerConfig(form))
  source.attachFiles &&= form.attachment.map((url, index) => ({
    url,
    name: fileNameOf(url) || `作业附件${index + 1}.jpg`,
    type: 'IMAGE',
  }))
  return {
    id: String(stored?.id ?? ''),
    userId: String(stored?.userId ?? ''),
    type: form.answerMode === 'merged' ? 0 : 1,
    score: stored?.score ?? 0,
    name: form.title || stored?.name || '',
    sort: stored?.sort ?? 0,
    settings: {
      ...stored?.settings,
      publishAfterAICorrect: autoPublish,
      answerDisplayTime: viewAnswerModeNumber(viewAnswerMode),
    },
    contentJson: { source, preprocess: null },
    createTime: stored?.createTime ?? now,
    updateTime: now,
    ...(stored?.analysisStatus && { analysisStatus: stored.analysisStatus }),
    ...(stored?.remark && { remark: stored.remark }),
  }
}

function fileNameOf(url: string): string {
  try {
    return decodeURIComponent(url.split('?')[0].split('/').at(-1)!)
  } catch {
    return ''
  }
}

/** What the page that opened this one is told. */
export const savedAnswer = (
  { title, ...form }: AnswerForm,
  stored: ReferenceAnswer | undefined,
): SavedAnswer => ({
  ...form,
  ...settingsOf(stored ?? {}),
  name: title,
  questionId: String(stored?.id ?? ''),
  questionVO: stored,
})
