import type { WritingIdea } from '../../src/api/essayResult'
import type { AnswerImage, EssayRecord } from '../../src/api/essays'
import type { EssayLanguage } from '../../src/api/questions'
import { localTime } from '../api/times'
import { Refusal, type TeacherCall } from '../http/router'
import type { Service } from '../server'
import type { Standard } from './standard'
import type { Writing } from './writing'

/** Essays that were handed in together, without a class. */
export interface EssayBatch {
  id: string
  teacherId: string
  subject: EssayLanguage
  /** What the essays were graded against last. */
  standard: Standard
  createTime: string
  /** Tells a batch that is sent a second time. */
  fingerprint: string
}

/** An essay with what the service keeps to itself. */
export interface StoredEssay extends EssayRecord {
  /** What stands on the pages. Nobody can read a photo here: grading it makes something up. */
  writing?: Writing
  /** The outline behind `writingIdeaImg`. */
  idea?: WritingIdea
  /** Why it was chosen as a model essay. */
  modelComment?: string
}

export interface Essays {
  batches: Map<string, EssayBatch>
  records: Map<string, StoredEssay>
}

export const createEssays = (): Essays => ({ batches: new Map(), records: new Map() })

export interface NewEssay {
  name: string
  userImgAnswerList: AnswerImage[]
  writing?: Writing
}

type NewBatch = Pick<EssayBatch, 'teacherId' | 'subject' | 'standard' | 'fingerprint'>

/** Every teacher has the service write all it can. */
const everything = { polish: true, basePolish: true, modelPolish: true, compare: true }

/** Keeps a batch with its essays, which nobody has graded yet. */
export function addBatch(
  { state }: Pick<Service, 'state'>,
  time: number,
  batch: NewBatch,
  essays: NewEssay[],
) {
  const id = state.newId()
  const createTime = localTime(time)
  state.essays.batches.set(id, { ...batch, id, createTime })
  return essays.map(({ name, userImgAnswerList, writing }) => {
    const essay: StoredEssay = {
      id: state.newId(),
      batchId: id,
      userId: batch.teacherId,
      name,
      status: 'Uploaded',
      createTime,
      answer: {
        zwType: batch.subject,
        name,
        userImgAnswerList,
        require: { correctConfig: everything },
      },
      writing,
    }
    state.essays.records.set(essay.id, essay)
    return essay
  })
}

/** Everybody may look at these, and nobody may change them. */
export const sampleIds = ['1907779532115800065', '1907027204093857794']

type Asker = Pick<TeacherCall, 'state' | 'teacher'>

export function findBatch({ state, teacher }: Asker, id: string): EssayBatch {
  const batch = state.essays.batches.get(id)
  if (batch?.teacherId !== teacher.id) throw new Refusal(1002, '批改记录不存在或已被删除')
  return batch
}

/** An own essay, to change it. */
export function findEssay({ state, teacher }: Asker, id: string): StoredEssay {
  if (sampleIds.includes(id)) throw new Refusal(1003, '不能修改示例内容')
  const essay = state.essays.records.get(id)
  if (essay?.userId !== teacher.id) throw new Refusal(1002, '作文不存在或已被删除')
  return essay
}

/** An essay to look at: an own one, or one of the service's samples. */
export function readEssay(asker: Asker, id: string): StoredEssay {
  return sampleIds.includes(id) ? asker.state.essays.records.get(id)! : findEssay(asker, id)
}

export const essaysOf = (call: Asker, batch: EssayBatch) =>
  [...call.state.essays.records.values()].filter(({ batchId }) => batchId === batch.id)
