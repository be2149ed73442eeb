import { apiClient } from '@/api/apiClient'
import { appEvents } from '@/platform/appEvents'
import type { CommentV2, PolishStructure, PracticeItem, WritingIdea } from './essayResult'
import type { PolishCode } from './polishCode'

/* The teacher's changes to a graded essay. */

export interface ScoreAndLevel {
  score: number
  scoreLevel: string
}

/** Each text replaces a version stored as plain prose. */
export type PlainPolish = { polish: string } | { basePolish: string } | { modelPolish: string }

type ScoreOrLevel = { score: number | string | null } | { scoreLevel: string }
type OverallComment = { content: string; selected: number }
type StructuredPolish = { polishStructure: PolishStructure; type: PolishCode }

declare module '@/platform/appEvents' {
  interface AppEvents {
    /** The teacher has changed the score of an essay, on a page above those that show it. */
    essayScored: { answerId: string; score: number }
  }
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/record/info/score/v2/:id': {
      again: 'reads'
      body: ScoreOrLevel
      reply: ScoreAndLevel
    }
    'POST /user/record/info/saveScore/:id': {
      again: 'same'
      body: { score: number | string }
      reply: ScoreAndLevel
    }
    'POST /user/record/info/updateAndRender/:id': { again: 'same'; body: OverallComment }
    'POST /user/record/info/copyPolish': {
      again: 'reads'
      body: { answerId: string; type: PolishCode }
      reply: string
    }
    'POST /user/record/info/savePolish/:id': { again: 'same'; body: PlainPolish }
    /** A reply of null, false, 0 or '' means that it was not saved. */
    'POST /user/record/info/updatePolish/v2/:id': {
      again: 'same'
      body: StructuredPolish
      reply: unknown
    }
    /** A reply of null or false means that it was not saved. */
    'POST /user/record/info/updateDetailComment/:id': {
      again: 'same'
      body: { detailComment: CommentV2 }
      reply: unknown
    }
    /** A reply of null or false means that it was not saved. */
    'POST /user/record/info/updatePractice/:id': {
      again: 'same'
      body: { practice: PracticeItem[] }
      reply: unknown
    }
    'GET /user/record/info/writingIdea/:id': { reply: WritingIdea | null }
    /** The reply is the address of the outline's new picture. */
    'POST /user/record/info/updateWritingIdea/:id': {
      again: 'same'
      body: WritingIdea
      reply: string
    }
  }
}

/** The level for a score, or the score for a level; saves nothing. */
export const matchScoreAndLevel = (id: string, known: ScoreOrLevel) =>
  apiClient.post('/user/record/info/score/v2/:id', { id }, known)

export async function saveScore(id: string, score: number | string) {
  const saved = await apiClient.post(
    '/user/record/info/saveScore/:id',
    { id },
    { score },
    { ifLost: 'reload' },
  )
  appEvents.emit('essayScored', { answerId: id, score: saved?.score ?? Number(score) })
  return saved
}

export const saveOverallComment = (id: string, comment: OverallComment) =>
  apiClient.post('/user/record/info/updateAndRender/:id', { id }, comment, { ifLost: 'reload' })

/** The text of a version that is stored by part. */
export const getStructuredText = (answerId: string, type: PolishCode) =>
  apiClient.post('/user/record/info/copyPolish', { answerId, type })

export const savePolish = (id: string, polish: PlainPolish) =>
  apiClient.post('/user/record/info/savePolish/:id', { id }, polish, { ifLost: 'reload' })

export const saveStructuredPolish = (id: string, polish: StructuredPolish) =>
  apiClient.post('/user/record/info/updatePolish/v2/:id', { id }, polish, { ifLost: 'reload' })

export const saveDetailComment = (id: string, detailComment: CommentV2) =>
  apiClient.post(
    '/user/record/info/updateDetailComment/:id',
    { id },
    { detailComment },
    { ifLost: 'reload' },
  )

export const savePractice = (id: string, practice: PracticeItem[]) =>
  apiClient.post('/user/record/info/updatePractice/:id', { id }, { practice }, { ifLost: 'reload' })

export const getWritingIdea = (id: string) =>
  apiClient.get('/user/record/info/writingIdea/:id', { id })

export const saveWritingIdea = (id: string, idea: WritingIdea) =>
  apiClient.post('/user/record/info/updateWritingIdea/:id', { id }, idea, { ifLost: 'reload' })
