import type { AnswerImage, EssayRecord } from '../../src/api/essays'
import type { EssayLanguage } from '../../src/api/questions'
import { localTime } from '../api/times'
import { Refusal, type TeacherCall } from '../http/router'
import type { Service } from '../server'
import type { Standard } from './standard'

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

export interface Essays {
  batches: Map<string, EssayBatch>
  records: Map<string, EssayRecord>
}

export const createEssays = (): Essays => ({ batches: new Map(), records: new Map() })

export interface NewEssay {
  name: string
  userImgAnswerList: AnswerImage[]
}

type NewBatch = Pick<EssayBatch, 'teacherId' | 'subject' | 'standard' | 'fingerprint'>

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
  return essays.map(({ name, userImgAnswerList }) => {
    const essay: EssayRecord = {
      id: state.newId(),
      batchId: id,
      userId: batch.teacherId,
      name,
      status: 'Uploaded',
      createTime,
      answer: { zwType: batch.subject, name, userImgAnswerList },
    }
    state.essays.records.set(essay.id, essay)
    return essay
  })
}

type Asker = Pick<TeacherCall, 'state' | 'teacher'>

export function findBatch({ state, teacher }: Asker, id: string): EssayBatch {
  const batch = state.essays.batches.get(id)
  if (batch?.teacherId !== teacher.id) throw new Refusal(1002, '批改记录不存在或已被删除')
  return batch
}

export function findEssay({ state, teacher }: Asker, id: string): EssayRecord {
  const essay = state.essays.records.get(id)
  if (essay?.userId !== teacher.id) throw new Refusal(1002, '作文不存在或已被删除')
  return essay
}

export const essaysOf = (call: Asker, batch: EssayBatch) =>
  [...call.state.essays.records.values()].filter(({ batchId }) => batchId === batch.id)
