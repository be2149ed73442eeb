/*
 * Gives out recordings of words and merges them into one dictation file. The word routes put the
 * words in order and get an address for each from clipOf. Merging goes the other way: spokenIn
 * turns each address back into its text and voice, and the whole sequence is spoken anew with
 * pauses, so no sound files are joined. One route stores the merged file and replies with the
 * result, the other leaves the work to an export job.
 */
import type { EnWordItem } from '@/api/words/wordQuestions'
import { readableQuestion } from '@service/areas/wordQuestions/records'
import type { WithBody } from '@service/core/http/declaredCalls'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { speech } from '@service/core/speech'
import { storeFile } from '@service/core/storage'
import { startExport } from '@service/school/exportJobs'
import { withPinyin } from '@service/school/pinyin'
import { route, type TeacherCall } from '@service/school/route'
import { clipOf, spokenIn } from './clips'

const question = '/user/zc/question'

export const dictationAudioRoutes = [
  route('POST', `${question}/dictation/audioList`, (call) => {
    const words = listOf(call.body.words).map(text)
    // An empty word among them refuses the whole list, as wordClip throws for it.
    return inOrder(words, call.body.orderType).map((word) => ({
      word,
      pinyin: isEnglish(word) ? '' : withPinyin(word).pinyin,
      audioUrl: wordClip(call, word),
    }))
  }),

  route('POST', `${question}/dictation/getAudio`, (call) => wordClip(call, text(call.body.word))),

  route('POST', `${question}/english/dictation/audio/:id`, (call) => {
    const { record } = readableQuestion(call, call.params.id)
    const words = listOf(fieldsOf<{ engWordList: unknown }>(record).engWordList) as EnWordItem[]
    // Whole entries are put in order before they are mapped, so each word keeps its own meaning
    // and phonetics.
    return inOrder(words, call.body.orderType).map(({ word, phonetic, wordClass, chinese }) => ({
      word,
      phonetic,
      wordClass,
      chinese,
      ukAudioUrl: clipOf(call, word, 'british'),
      usAudioUrl: clipOf(call, word, 'american'),
      // Like the real service, it has no recording of a meaning that nobody wrote.
      chineseAudioUrl: chinese ? clipOf(call, chinese, 'chinese') : null,
    }))
  }),

  route('POST', `${question}/english/dictation/getWordAudio`, (call) => {
    const word = text(call.body.word)
    if (!word) throw new Refusal(400, '请输入单词')
    // Type 2 is the American voice; any other value, or none, gives the British one.
    return clipOf(call, word, Number(call.body.type) === 2 ? 'american' : 'british')
  }),

  route('POST', '/user/zc/export/merge-audio', async (call) =>
    storeFile(call, await merge(call)(), 'mp3'),
  ),

  route('POST', '/user/zc/export/merge-audio-v2', (call) => {
    // The addresses are checked here, before the job starts, so a bad one is refused in the reply
    // and leaves no failed job behind. Only the recording itself waits for the job.
    const make = merge(call)
    startExport(call, call.teacher, {
      name: '听写音频',
      totalNum: 1,
      make: async () => ({ bytes: await make(), suffix: 'mp3' }),
    })
  }),
]

/**
 * Printable ASCII throughout counts as English, so "ice cream" and "123" do, while a single
 * character outside it, as in "café", makes the word Chinese. Empty text doesn't match.
 */
const isEnglish = (word: string) => /^[\x20-\x7e]+$/.test(word)

function wordClip(call: TeacherCall, word: string) {
  if (!word) throw new Refusal(400, '请输入词语')
  return clipOf(call, word, isEnglish(word) ? 'british' : 'chinese')
}

/** 2 asks for any order. Here it is the reverse one, so that a test can tell. */
const inOrder = <T>(words: T[], orderType: unknown): T[] =>
  Number(orderType) === 2 ? words.toReversed() : words

/** Refuses at once what can't be merged. */
function merge({
  state,
  body,
}: TeacherCall & WithBody<{ audioUrls: string[]; repeatCount: number; intervalSeconds: number }>) {
  const clips = listOf(body.audioUrls).map((address) => spokenIn(state, text(address)))
  // The limit applies to the addresses sent, before any are repeated.
  if (!clips.length || clips.length > 500) throw new Refusal(400, '音频数量不正确')
  const known = clips.filter((clip) => clip !== undefined)
  // Unknown addresses were filtered out, so a shorter list means that at least one wasn't
  // recognised.
  if (known.length < clips.length) throw new Refusal(400, '音频不存在，请重试')
  // Each recording is repeated on the spot: a and b with a count of 2 become a, a, b, b. A count
  // that is missing, 0 or not a number means once.
  const repeated = known.flatMap((clip) => Array(Number(body.repeatCount) || 1).fill(clip))
  // Returns a function, so the checks run at once and the slow recording only when the caller asks
  // for it.
  return () => speech.record(repeated, Number(body.intervalSeconds) || 0)
}
