import type { WritingIdea } from '@/api/essays/essayResult'
import type { AnswerImage, EssayRecord } from '@/api/essays/essays'
import type { EssayLanguage } from '@/api/questions/questions'
import { localTime } from '@service/core/clock'
import { Refusal, type TeacherCall } from '@service/core/http/router'
import type { Service } from '@service/server'
import type { WorkBatch, WorkGroup, Works } from '@service/school/works/works'
import type { Polishing } from './polishing/tasks'
import type { Standard } from './standard'
import type { Writing } from './writing'

export interface EssayBatch extends WorkBatch {
  subject: EssayLanguage
  /** What the essays were graded against last. */
  standard: Standard
  /** Tells a batch that is sent a second time. */
  fingerprint: string
}

/** An essay with what the service keeps to itself. */
export interface StoredEssay extends EssayRecord {
  /** It was written as homework of a class. */
  homeworkId?: string
  /** What stands on the pages. Nobody can read a photo here: grading it makes something up. */
  writing?: Writing
  /** The outline behind `writingIdeaImg`. */
  idea?: WritingIdea
  /** Why it was chosen as a model essay. */
  modelComment?: string
  /** Since it was graded. */
  polishing?: Polishing
}

export type Essays = Works<EssayBatch, StoredEssay>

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
): StoredEssay[] {
  const id = state.newId()
  state.essays.batches.set(id, { ...batch, id, createTime: localTime(time) })
  return addEssays({ state }, time, { ...batch, batchId: id }, essays)
}

export const addEssays = (
  { state }: Pick<Service, 'state'>,
  time: number,
  { teacherId, subject, ...group }: Pick<NewBatch, 'teacherId' | 'subject'> & WorkGroup,
  essays: NewEssay[],
): StoredEssay[] =>
  essays.map(({ name, userImgAnswerList, writing }) => {
    const essay: StoredEssay = {
      id: state.newId(),
      batchId: 'batchId' in group ? group.batchId : '',
      homeworkId: 'homeworkId' in group ? group.homeworkId : undefined,
      userId: teacherId,
      name,
      status: 'Uploaded',
      createTime: localTime(time),
      answer: {
        zwType: subject,
        name,
        userImgAnswerList,
        require: { correctConfig: everything },
      },
      writing,
    }
    state.essays.records.set(essay.id, essay)
    return essay
  })

/** Everybody may look at these, and nobody may change them. */
export const sampleIds = ['1907779532115800065', '1907027204093857794']

type Asker = Pick<TeacherCall, 'state' | 'teacher'>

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
