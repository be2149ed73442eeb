import { apiClient } from '@/api/apiClient'
import type { PhotoText } from './photoText'
import type { QuestionForm } from './questions'

declare module '@/api/calls' {
  interface Calls {
    /** Describes the picture that pupils write about. Empty when nothing was recognised. */
    'POST /user/question/info/recognize': {
      again: 'reads'
      body: { imgUrl: string }
      reply: string | null
    }
    /** Empty when nothing was recognised. The openings come as the JSON of their list. */
    'POST /user/question/info/llm': {
      again: 'reads'
      body: { imgUrl: string; type: PhotoText }
      reply: string | null
    }
    'POST /user/question/info/generateSampleEssay': {
      again: 'reads'
      body: QuestionForm
      reply: string | null
    }
  }
}

export const describePicture = (imgUrl: string) =>
  textOf(apiClient.post('/user/question/info/recognize', { imgUrl }))

export const readPhotoText = (imgUrl: string, type: PhotoText) =>
  textOf(apiClient.post('/user/question/info/llm', { imgUrl, type }))

export const writeSampleEssay = (question: QuestionForm) =>
  textOf(apiClient.post('/user/question/info/generateSampleEssay', question))

/** Empty also where the reply has no text at all. */
async function textOf(reply: Promise<string | null>): Promise<string> {
  const text = await reply
  return typeof text === 'string' ? text : ''
}
