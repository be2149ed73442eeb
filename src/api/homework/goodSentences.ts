import { apiClient } from '@/api/apiClient'
import { requireList } from '@/utils/lists/listReplies'

/** A good sentence that the service has picked out of a pupil's essay. */
export interface GoodSentence {
  id: string
  sentence: string
  studentName?: string | null
  /** The teacher's, on the sentence. */
  comment?: string | null
}

/** A background of the exported document. */
export interface WordBackground {
  /** Null: the plain one. */
  templateUrl: string | null
  /** Its preview. */
  imgUrl: string
}

/** What the exported document has. */
export const SentenceContent = { sentences: 0, withComments: 1 } as const

export type SentenceContent = (typeof SentenceContent)[keyof typeof SentenceContent]

export interface SentenceExport {
  sentenceIds: string[]
  templateUrl: string | null
  contentType: SentenceContent
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/homework/sentence/list/:homeworkId': { again: 'reads'; reply: GoodSentence[] }
    /** Picks the sentences anew, in place of those that the list has. */
    'POST /user/homework/sentence/extract/:homeworkId': { again: 'same'; reply: unknown }
    'POST /user/homework/sentence/update/:id': { again: 'same'; body: GoodSentence; reply: unknown }
    'DELETE /user/homework/sentence/delete/:id': { again: 'same'; reply: unknown }
    /** A Word document as Base64 text. */
    'POST /user/homework/sentence/exportBase64': {
      again: 'same'
      body: SentenceExport
      reply: string
    }
    'GET /system/wordBg/config': { reply: { wordBgItems?: WordBackground[] | null } }
  }
}

export const getGoodSentences = async (homeworkId: string) =>
  requireList(await apiClient.post('/user/homework/sentence/list/:homeworkId', { homeworkId }))

export const extractGoodSentences = (homeworkId: string) =>
  apiClient.post('/user/homework/sentence/extract/:homeworkId', { homeworkId }, undefined, {
    ifLost: 'reload',
  })

export const updateGoodSentence = (sentence: GoodSentence) =>
  apiClient.post('/user/homework/sentence/update/:id', { id: sentence.id }, sentence, {
    ifLost: 'reload',
  })

export const deleteGoodSentence = (id: string) =>
  apiClient.delete('/user/homework/sentence/delete/:id', { id })

export const exportGoodSentences = (choice: SentenceExport) =>
  apiClient.post('/user/homework/sentence/exportBase64', choice)

export const getWordBackgrounds = async () =>
  (await apiClient.get('/system/wordBg/config')).wordBgItems ?? []
