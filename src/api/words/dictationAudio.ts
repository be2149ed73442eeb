import { apiClient } from '@/api/apiClient'
import { requireList } from '@/utils/lists/listReplies'

/** A Chinese word with its recording. */
export interface DictationAudioItem {
  word: string
  /** A syllable for each character, separated by single blanks. */
  pinyin?: string | null
  /** Empty when there is no recording. */
  audioUrl?: string | null
}

/** An English word with its recordings; any of them may be missing. */
export interface EnDictationAudioItem {
  word: string
  phonetic?: string | null
  wordClass?: string | null
  chinese?: string | null
  ukAudioUrl?: string | null
  usAudioUrl?: string | null
  chineseAudioUrl?: string | null
}

/** `orderType` is 1 for the question's order and 2 for any; `type` is 1 for British, 2 for American. */
interface MergeRequest {
  audioUrls: string[]
  repeatCount: number
  intervalSeconds: number
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/question/dictation/audioList': {
      again: 'reads'
      body: { words: string[]; orderType: number }
      reply: DictationAudioItem[]
    }
    'POST /user/zc/question/dictation/getAudio': {
      again: 'reads'
      body: { word: string }
      reply: string
    }
    'POST /user/zc/question/english/dictation/audio/:id': {
      again: 'reads'
      body: { type: number; orderType: number }
      reply: EnDictationAudioItem[]
    }
    'POST /user/zc/question/english/dictation/getWordAudio': {
      again: 'reads'
      body: { word: string; type: number }
      reply: string
    }
    /** The reply is the address of the recording. */
    'POST /user/zc/export/merge-audio': { again: 'reads'; body: MergeRequest; reply: string }
    /** The recording comes to the export centre. */
    'POST /user/zc/export/merge-audio-v2': { again: 'adds'; body: MergeRequest; reply: unknown }
  }
}

/** Also takes English words. */
export const getDictationAudio = async (words: string[], orderType: number) =>
  requireList(await apiClient.post('/user/zc/question/dictation/audioList', { words, orderType }))

export const getEnDictationAudio = async (id: string, type: number, orderType: number) =>
  requireList(
    await apiClient.post(
      '/user/zc/question/english/dictation/audio/:id',
      { id },
      { type, orderType },
    ),
  )

export const getWordRecording = (word: string) =>
  apiClient.post('/user/zc/question/dictation/getAudio', { word })

export const getEnWordRecording = (word: string, type: number) =>
  apiClient.post('/user/zc/question/english/dictation/getWordAudio', { word, type })

/** Repetitions are in the list already. */
const merge = (audioUrls: string[], intervalSeconds: number) => ({
  audioUrls,
  repeatCount: 1,
  intervalSeconds,
})

export const mergeAudio = (audioUrls: string[], intervalSeconds: number) =>
  apiClient.post('/user/zc/export/merge-audio', merge(audioUrls, intervalSeconds))

export const exportMergedAudio = (audioUrls: string[], intervalSeconds: number) =>
  apiClient.post('/user/zc/export/merge-audio-v2', merge(audioUrls, intervalSeconds), {
    ifLost: 'export',
  })
