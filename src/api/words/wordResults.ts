import { apiClient } from '@/api/apiClient'
import type { AnswerImage } from '@/api/essays/essays'
import { appEvents } from '@/platform/appEvents'

/*
 * A graded sheet of a word exercise. There are two generations of grading: the first sends the marks
 * with their places, and the app draws them; the second has drawn them onto the pictures.
 */

/** In pixels of the picture. */
export interface PictureBox {
  top: number
  left: number
  width: number
  height: number
}

/** 0: not answered. 1: correct. 2: wrong. */
export type WordVerdict = 0 | 1 | 2

export interface WordMark {
  rightType: WordVerdict
  zcLocation?: PictureBox | null
}

export interface MarkedWord {
  /** The correct answer. */
  word: string
  /** Missing when the service didn't find the word on the picture. */
  location?: PictureBox | null
  markLocation?: WordMark[] | null
}

/** With the picture's own size. */
export interface MarkedPicture {
  imgUrl: string
  imgW: number
  imgH: number
}

/** Of the first generation. It is saved as a whole, with whatever else the service sent. */
export interface ZcCorrectResult {
  id: string
  name?: string | null
  createTime: string
  correctResult: {
    userImgAnswerList: MarkedPicture[]
    /** The words of each picture. */
    userWordList: MarkedWord[][]
  }
}

/** Of the second generation. */
export interface ZcCorrectResultV2 {
  id: string
  createTime: string
  correctResult: {
    name?: string | null
    /** The pages with their marks. */
    userImgAnswerList: AnswerImage[]
  }
  /** The pages as they were photographed. */
  answer: { userImgAnswerList: AnswerImage[] }
}

interface ResultV2Reply {
  createTime: string
  correctResult?: Partial<ZcCorrectResultV2['correctResult']> | null
  answer?: Partial<ZcCorrectResultV2['answer']> | null
}

declare module '@/platform/appEvents' {
  interface AppEvents {
    /**
     * The sheet with this id may have other verdicts: it was graded, or a teacher has corrected it on a
     * page above those that show its score or count its words.
     */
    wordVerdictsChanged: string
  }
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/record/correct/result/:answerId': { again: 'reads'; reply: ZcCorrectResult }
    'POST /user/zc/record/correct/saveResult/:answerId': { again: 'same'; body: ZcCorrectResult }
    'GET /user/zc/v2/record/correct/result/:id': { reply: ResultV2Reply }
    'GET /user/zc/export/:id': { reply: Blob }
  }
}

export async function getMarkedSheet(answerId: string): Promise<ZcCorrectResult> {
  const result = await apiClient.post('/user/zc/record/correct/result/:answerId', { answerId })
  if (!result?.correctResult?.userImgAnswerList) throw notGraded
  return result
}

export const saveMarkedSheet = (answerId: string, result: ZcCorrectResult) =>
  apiClient
    .post('/user/zc/record/correct/saveResult/:answerId', { answerId }, result, {
      ifLost: 'reload',
    })
    // Also after a failure: it may be saved, and only the reply got lost.
    .finally(() => appEvents.emit('wordVerdictsChanged', answerId))

export async function getSheetResult(id: string): Promise<ZcCorrectResultV2> {
  const reply = await apiClient.get('/user/zc/v2/record/correct/result/:id', { id })
  if (!reply?.correctResult) throw notGraded
  const { correctResult, answer, createTime } = reply
  return {
    id,
    createTime,
    correctResult: {
      ...correctResult,
      userImgAnswerList: correctResult.userImgAnswerList ?? [],
    },
    answer: { userImgAnswerList: answer?.userImgAnswerList ?? [] },
  }
}

const notGraded = { msg: '这份字词还没有批改结果' }

/** A PDF with the marks of either generation. */
export const sheetPdfUrl = (id: string) => apiClient.fileUrl('/user/zc/export/:id', { id })
