import type { AnswerSource, AttachFile, ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import type { SmartHomeworkSettings } from '@/api/smartGrading/smartHomework'
import { contentOf, isMerged, picturesOf } from './referencePictures'

/** Without or with a reference answer. */
export type GradingMode = 'common' | 'sample'

/** When pupils see the reference answer. "submitted" means the same as "pulished". */
export type ViewAnswerMode = 'alwaysNo' | 'pulished' | 'submitted'

/** What a homework is graded against, as the teacher edits it; drafts store it like this. */
export interface AnswerConfig {
  /** Whether the answers are written on the homework's pages. */
  answerMode: 'merged' | 'separate'
  correctionMode: 'onlyWrong'
  autoPublish: boolean
  viewAnswerMode: ViewAnswerMode
  /** 1: pupils never see the answer. 2: once the grading is published. */
  viewAnswerTime: number
  scoreVisibleMode: 'onlyResult' | 'score'
  /* Addresses of pictures. Merged: the pages with their answers, and the empty ones. */
  homeworkAnswer: string[]
  attachment: string[]
  /* Separate. */
  homework: string[]
  answer: string[]
  /** The saved reference answer that was chosen. */
  questionId?: string
  questionVO?: ReferenceAnswer | null
}

const noPictures = () => ({ homeworkAnswer: [], attachment: [], homework: [], answer: [] })

/** Grading without a reference answer. */
export const plainAnswerConfig = (): Partial<AnswerConfig> => ({
  answerMode: 'merged',
  correctionMode: 'onlyWrong',
  autoPublish: true,
  viewAnswerMode: 'pulished',
  scoreVisibleMode: 'onlyResult',
  ...noPictures(),
})

export function normalizeAnswerConfig(config: Partial<AnswerConfig> = {}): AnswerConfig {
  const copyOf = (list: unknown): string[] => (Array.isArray(list) ? [...list] : [])
  return {
    ...(plainAnswerConfig() as AnswerConfig),
    ...config,
    viewAnswerTime: config.viewAnswerTime ?? 2,
    homeworkAnswer: copyOf(config.homeworkAnswer),
    attachment: copyOf(config.attachment),
    homework: copyOf(config.homework),
    answer: copyOf(config.answer),
  }
}

export const viewAnswerModeNumber = (mode: ViewAnswerMode) => (mode === 'alwaysNo' ? 1 : 2)

export const viewAnswerModeOf = (number?: number | null): ViewAnswerMode =>
  [0, 1].includes(Number(number ?? 2)) ? 'alwaysNo' : 'pulished'

/** What is the same for a reference answer that was just chosen and for that of a homework. */
function answerFields(answer?: ReferenceAnswer | null) {
  const { mergeFiles, attachFiles, homeworkFiles, answerFiles } = picturesOf(answer)
  return {
    answerMode: isMerged(answer) ? 'merged' : 'separate',
    autoPublish: true,
    homeworkAnswer: mergeFiles,
    attachment: attachFiles,
    homework: homeworkFiles,
    answer: answerFiles,
    questionId: String(answer?.id ?? ''),
    questionVO: answer ?? undefined,
  } satisfies Partial<AnswerConfig>
}

export const answerConfigFromReferenceAnswer = (
  answer: ReferenceAnswer,
): Partial<AnswerConfig> => ({
  ...answerFields(answer),
  viewAnswerMode: viewAnswerModeOf(answer.settings?.answerDisplayTime),
  scoreVisibleMode: answer.settings?.showScoreAndScoreRate === true ? 'score' : 'onlyResult',
})

export function answerConfigFromHomework(
  answer?: ReferenceAnswer | null,
  settings?: SmartHomeworkSettings | null,
): AnswerConfig {
  // On a homework `answerDisplayTime` is a date, which says nothing about the choice.
  const viewAnswerTime = Number(
    settings?.viewAnswerTime ??
      settings?.answerDisplayTime ??
      viewAnswerModeNumber(viewAnswerModeOf(answer?.settings?.answerDisplayTime)),
  )
  return normalizeAnswerConfig({
    ...answerFields(answer),
    viewAnswerMode: viewAnswerModeOf(settings?.answerDisplayType),
    viewAnswerTime: viewAnswerTime || 2,
  })
}

export const gradingModeOf = ({ questionVO, questionId }: Partial<AnswerConfig>): GradingMode =>
  questionVO || questionId ? 'sample' : 'common'

export const chosenAnswerId = ({ questionId, questionVO }: Partial<AnswerConfig>) =>
  String(questionId || questionVO?.id || '')

export const toAnswerImage = (imgUrl: string) => ({
  imgUrl,
  imgH: 0,
  imgW: 0,
  direction: 0,
  invalidImgUrl: '',
  canvasH: 0,
  canvasW: 0,
  imgRotateUrl: '',
  resizeUrl: '',
})

const toAttachFile = (url: string, index: number): AttachFile => ({
  url,
  name: `作业附件${index + 1}.jpg`,
  type: 'IMAGE',
  width: 0,
  height: 0,
  canvasH: 0,
  canvasW: 0,
})

/** The pictures as a reference answer stores them. */
export const buildAnswerSource = (config: AnswerConfig): AnswerSource =>
  config.answerMode === 'merged'
    ? {
        mergeFiles: config.homeworkAnswer.map(toAnswerImage),
        attachFiles: config.attachment.map(toAttachFile),
      }
    : {
        homeworkFiles: config.homework.map(toAnswerImage),
        answerFiles: config.answer.map(toAnswerImage),
      }

/**
 * The part of a homework's request that names its reference answer: a saved one, one made of the
 * pictures in `config`, or nothing.
 */
export function referenceAnswerFields(
  config: AnswerConfig,
  mode: GradingMode,
  { name, subject }: { name: string; subject: string },
): { questionId?: string; questionDTO?: ReferenceAnswer } {
  const questionId = mode === 'sample' && chosenAnswerId(config)
  if (questionId) {
    const { questionVO } = config
    if (!questionVO) return { questionId }
    const { settings, contentJson } = questionVO
    return {
      questionId,
      questionDTO: {
        ...questionVO,
        settings: { ...settings },
        // Replies may have it as text, requests must not.
        ...(contentJson && { contentJson: contentOf(questionVO) ?? contentJson }),
      },
    }
  }
  const { homeworkAnswer, attachment, homework, answer } = config
  if (![homeworkAnswer, attachment, homework, answer].some(({ length }) => length)) return {}
  return {
    questionDTO: {
      subject,
      type: config.answerMode === 'merged' ? 0 : 1,
      name,
      settings: {
        showScoreAndScoreRate: config.scoreVisibleMode !== 'onlyResult',
        viewAnswerTime: config.viewAnswerTime,
        answerDisplayTime: viewAnswerModeNumber(config.viewAnswerMode),
      },
      contentJson: { source: buildAnswerSource(config) },
    },
  }
}
