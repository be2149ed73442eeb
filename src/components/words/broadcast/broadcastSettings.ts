/*
 * Translates the teacher's choices between the numeric codes of the players and the words stored
 * with a homework. `buildBroadcastSettings` goes one way and `applyBroadcastSettings` the other,
 * over the same word lists, where a word's position is its code. Reordering a list therefore
 * changes the meaning of codes in both directions.
 */
import type { BroadcastSettings } from '@/api/words/broadcastSettings'
import type { QuestionZcType } from '@/api/words/zcType'

/** The teacher's choices in the codes of the players. */
export interface BroadcastChoices {
  modeType: number
  readCount: number
  readOrder: number
  voiceType: number
  /**
   * 0 is off. For an English dictation 1 is an English tone and 2 a Chinese one; for a Chinese
   * dictation 1 is simply on.
   */
  isReadTip: number
  readInterval: number
}

export type DictationType = Extract<QuestionZcType, 'Dictation' | 'EnDictation'>

/** Only dictations are read aloud. */
export const isReadAloud = (type: unknown): type is DictationType =>
  type === 'Dictation' || type === 'EnDictation'

export const defaultChoices = (type: DictationType): BroadcastChoices => ({
  modeType: 0,
  readCount: 1,
  readOrder: 1,
  voiceType: 1,
  isReadTip: 1,
  readInterval: type === 'EnDictation' ? 5 : 3,
})

/** The stored words, by code. Lists that begin with undefined have no code 0. */
const modes = ['English', 'Chinese', 'En_Then_Cn', 'Cn_Then_En'] as const
const orders = [undefined, 'Sequence', 'Random'] as const
const pronunciations = [undefined, 'UK', 'US'] as const
const englishTones = ['None', 'English', 'Chinese'] as const

/**
 * A Chinese dictation stores 'Chinese' for any code but 0. Its 0 falls through to the list and
 * gives 'None', as in an English one.
 */
const promptToneOf = (isReadTip: number, type: DictationType) =>
  type === 'Dictation' && isReadTip ? 'Chinese' : englishTones[isReadTip]

/**
 * A Chinese dictation gets no `mode` or `pronunciation` key at all, since spreading false adds
 * nothing. An order code without a word, such as 0, is stored as 'Sequence'.
 */
export const buildBroadcastSettings = (
  choices: BroadcastChoices,
  type: DictationType,
): BroadcastSettings => ({
  readWordCount: choices.readCount,
  order: orders[choices.readOrder] ?? 'Sequence',
  promptTone: promptToneOf(choices.isReadTip, type),
  readWordInterval: choices.readInterval,
  ...(type === 'EnDictation' && {
    mode: modes[choices.modeType],
    pronunciation: pronunciations[choices.voiceType],
  }),
})

/** The choices that a stored homework was saved with. What it doesn't say stays as it is. */
export function applyBroadcastSettings(
  choices: BroadcastChoices,
  stored: Partial<BroadcastSettings> | null | undefined,
  type: DictationType,
): BroadcastChoices {
  const { mode, pronunciation, readWordCount, order, readWordInterval, promptTone } = stored ?? {}
  // Code 0 is a real answer, so the fallbacks below use `??`; only the count and the interval use
  // `||`, where a stored 0 means no value. For a Chinese dictation `tone && 1` turns 1 and 2 into
  // 1, while 0 and undefined pass unchanged.
  const tone = codeOf(englishTones, promptTone)
  return {
    modeType: codeOf(modes, mode) ?? choices.modeType,
    voiceType: codeOf(pronunciations, pronunciation) ?? choices.voiceType,
    readCount: readWordCount || choices.readCount,
    readOrder: codeOf(orders, order) ?? choices.readOrder,
    readInterval: readWordInterval || choices.readInterval,
    isReadTip: (type === 'EnDictation' ? tone : tone && 1) ?? choices.isReadTip,
  }
}

/**
 * An empty word is never looked up, so a missing order can't match the undefined at position 0.
 * 'Random' gives 2, an unknown word undefined.
 */
function codeOf<Word>(words: readonly Word[], word: Word | null | undefined): number | undefined {
  const code = word ? words.indexOf(word) : -1
  return code < 0 ? undefined : code
}
