import { apiClient } from '@/api/apiClient'

interface PhotoOfText {
  /** 0: words. 1: a passage. */
  type: 0 | 1
  /** An uploaded picture. */
  imgUrl: string
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/question/dictation/vl/word': {
      again: 'reads'
      body: PhotoOfText
      reply: string | null
    }
    'POST /user/zc/question/english/dictation/vl/word': {
      again: 'reads'
      body: PhotoOfText
      reply: string | null
    }
  }
}

/** The text that the service reads on a photo; empty when it finds none. */
export async function readTextOnPhoto(
  language: 'Chinese' | 'English',
  photo: PhotoOfText,
): Promise<string> {
  const path = language === 'English' ? 'english/dictation' : 'dictation'
  const text = await apiClient.post(`/user/zc/question/${path}/vl/word`, photo)
  // Without a text, the API client returns an empty record.
  return typeof text === 'string' ? text : ''
}
