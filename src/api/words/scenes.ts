import { apiClient } from '@/api/apiClient'
import { listOf } from './listOf'
import type { BlankMark } from './wordQuestions'

/** A text that the service wrote around words or verses, with its blanks. */
export interface GeneratedScene {
  text: string
  textMark?: BlankMark[] | null
  wordList?: string[] | null
}

interface PhotoOfWords {
  imgUrl: string
  /** A value of the dictionary "GradeV2Enum". */
  grade?: string
}

interface TypedWords {
  text: string
  grade?: string
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/question/aiScene/generate/img': {
      again: 'reads'
      body: PhotoOfWords
      reply: GeneratedScene[] | null
    }
    'POST /user/zc/question/aiScene/generate/single': {
      again: 'reads'
      body: TypedWords
      reply: GeneratedScene
    }
    'POST /user/zc/question/aiTextScene/generate/img': {
      again: 'reads'
      body: PhotoOfWords
      reply: GeneratedScene[] | null
    }
    'POST /user/zc/question/aiTextScene/generate/ai': {
      again: 'reads'
      body: TypedWords
      reply: GeneratedScene[] | null
    }
  }
}

/** One text around the words, which are separated by single blanks. */
export const writeScene = (words: TypedWords) =>
  apiClient.post('/user/zc/question/aiScene/generate/single', words)

/** Texts around the words on a photo. */
export const writeScenesFromPhoto = async (photo: PhotoOfWords) =>
  listOf(await apiClient.post('/user/zc/question/aiScene/generate/img', photo))

/** Texts that lead to verses, one a line. */
export const writeVerseScenes = async (verses: TypedWords) =>
  listOf(await apiClient.post('/user/zc/question/aiTextScene/generate/ai', verses))

/** Texts that lead to the verses on a photo. */
export const writeVerseScenesFromPhoto = async (imgUrl: string) =>
  listOf(await apiClient.post('/user/zc/question/aiTextScene/generate/img', { imgUrl, grade: '' }))
