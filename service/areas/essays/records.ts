import type { WritingIdea } from '@/api/essays/essayResult'
import type { AnswerImage, EssayRecord } from '@/api/essays/essays'
import type { EssayLanguage } from '@/api/questions/questions'
import { Refusal } from '@service/core/http/refusal'
import type { TeacherContext } from '@service/school/teachers'
import { defineBatchKind, type BatchDescription } from '@service/school/works/batches'
import { defineWorks, maySeeWork, type Work, type WorkPlace } from '@service/school/works/works'
import type { Polishing } from './polishing/records'
import type { Standard } from './standard'
import type { Writing } from './writing'

/** An essay with the fields that are not sent to the app. */
export interface StoredEssay extends EssayRecord, Omit<Work, keyof EssayRecord> {
  /** The text on the pages. This service reads no photos: grading picks a sample text. */
  writing?: Writing
  /** The outline that `writingIdeaImg` shows. */
  idea?: WritingIdea
  /** The score that it got when it was graded; the teacher may have changed it since. */
  aiScore?: number | null
  /** Why it was chosen as a model essay. */
  modelComment?: string
  /** Set when it is graded. */
  polishing?: Polishing
}

export const essays = defineWorks<StoredEssay>()

export interface EssayBatchDetails {
  subject: EssayLanguage
  /** What the essays were last graded against. */
  standard: Standard
  /** Identifies a batch that is sent a second time. */
  fingerprint?: string
}

export const essayBatches = defineBatchKind<EssayBatchDetails>({
  name: 'FreeEssay',
  label: '作文自由批改',
  order: 10,
  works: essays,
  describe: ({ subject, standard }): BatchDescription => ({
    correctType: 'Zw',
    correctTypeStr: subject === 'Chinese' ? '语文作文' : '英语作文',
    questionName: standard.question?.name ?? '',
    questionId: standard.question?.id ?? '',
    grade: standard.grade,
    score: standard.score,
    subject,
  }),
})

/** The fields of an essay that is not graded yet. */
export const newEssay = (
  place: WorkPlace,
  language: EssayLanguage,
  pages: AnswerImage[],
): Omit<StoredEssay, 'id'> => ({
  ...place,
  status: 'Uploaded',
  answer: {
    zwType: language,
    name: place.name,
    userImgAnswerList: pages,
  },
})

/** Everybody may read these essays, and nobody may change them. The app knows their ids. */
export const demoIds = { oddDeskmate: '1907779532115800065', missedTrain: '1907027204093857794' }

const isDemo = (id: string) => Object.values(demoIds).includes(id)

/** An essay that the teacher may change. */
export function findEssay(call: TeacherContext, id: string): StoredEssay {
  if (isDemo(id)) throw new Refusal(1003, '不能修改示例内容')
  const essay = essays(call.state).get(id)
  if (!essay || !maySeeWork(call, essay)) throw new Refusal(1002, '作文不存在或已被删除')
  return essay
}

/** An essay that the teacher may read: one of `findEssay`, or a demo essay. */
export function readEssay(call: TeacherContext, id: string): StoredEssay {
  return isDemo(id) ? essays(call.state).get(id)! : findEssay(call, id)
}
