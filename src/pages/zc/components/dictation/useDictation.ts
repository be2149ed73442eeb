import { computed, ref } from 'vue'
import { failureMessage } from '@/api/failure'
import { getWordHomework } from '@/api/homework/homework'
import type { BroadcastSettings } from '@/api/words/broadcastSettings'
import { exportMergedAudio } from '@/api/words/dictationAudio'
import {
  applyBroadcastSettings,
  defaultChoices,
  type BroadcastChoices,
  type DictationType,
} from '@/components/words/broadcast/broadcastSettings'
import { contentUrl } from '@/config/contentFiles'
import { decodeQueryValue, usePage } from '@/platform/pages'
import { useBackgroundExport } from '@/utils/exports/useBackgroundExport'
import { buildExportQueue, cutNotice } from './exportQueue'
import { usePlayback, type PlaybackOptions } from './usePlayback'

export const tones = {
  Chinese: 'audio/audio_start_ch.mp3',
  English: 'audio/audio_start_eng.mp3',
} as const

type Options<Word> = Pick<
  PlaybackOptions<Word>,
  'waitAfterTone' | 'skipsUnplayable' | 'unplayable' | 'announcesAgain'
> & {
  type: DictationType
  loadQuestion(id: string): Promise<unknown>
  /** In the order in which they are to be read. */
  loadWords(id: string, choices: BroadcastChoices): Promise<Word[]>
  /** The recording of one word alone. */
  loadRecording(word: string, choices: BroadcastChoices): Promise<string>
  clipsOf(word: Word, choices: BroadcastChoices): Array<string | null | undefined>
  /** The language of the announcement. `stored` are the homework's settings, if there are any. */
  toneOf(choices: BroadcastChoices, stored?: Partial<BroadcastSettings>): keyof typeof tones
}

/**
 * A dictation that is read aloud: of a question, with settings that the teacher chooses first, or of
 * a homework, with the settings that it was given.
 */
export function useDictation<Word extends { word: string }>({
  type,
  loadQuestion,
  loadWords,
  loadRecording,
  clipsOf,
  toneOf,
  ...rules
}: Options<Word>) {
  const { query } = usePage()
  const id = decodeQueryValue(query.id)
  const homeworkId = decodeQueryValue(query.homeworkId)

  const choices = ref(defaultChoices(type))
  const stored = ref<Partial<BroadcastSettings>>()
  const isChoosing = ref(false)
  /** What is being loaded; empty when nothing is. */
  const loading = ref('')
  const failure = ref('')

  const clips = (word: Word) => clipsOf(word, choices.value).map((clip) => clip ?? '')
  const tone = () =>
    choices.value.isReadTip ? contentUrl(tones[toneOf(choices.value, stored.value)]) : undefined
  const playback = usePlayback<Word>({
    ...rules,
    tone,
    clipsOf: clips,
    readCount: () => choices.value.readCount,
    readInterval: () => choices.value.readInterval,
  })

  /** What to do again after a failure. */
  let failed: (() => unknown) | undefined

  async function during(text: string, load: () => Promise<unknown>) {
    loading.value = text
    failure.value = ''
    try {
      await load()
    } catch (error) {
      failure.value = failureMessage(error, '加载失败，请重试')
      failed = () => during(text, load)
    } finally {
      loading.value = ''
    }
  }

  const load = () =>
    during('正在加载听写内容……', async () => {
      await loadQuestion(id)
      if (homeworkId) stored.value = await loadSettings()
      if (!stored.value) return (isChoosing.value = true)
      choices.value = applyBroadcastSettings(choices.value, stored.value, type)
      await loadList()
    })

  async function loadSettings() {
    loading.value = '正在加载播报设置……'
    try {
      const { settings } = (await getWordHomework(homeworkId)) ?? {}
      return (settings?.broadcastSettings as Partial<BroadcastSettings> | null) ?? undefined
    } catch (error) {
      // The teacher can choose the settings herself.
      console.warn(error)
    }
  }

  async function loadList() {
    loading.value = listNotice
    playback.words.value = await loadWords(id, choices.value)
  }

  function start() {
    isChoosing.value = false
    return during(listNotice, loadList)
  }

  const { startExport } = useBackgroundExport()
  /** The whole dictation as one recording, which comes to the export centre. */
  function exportAudio() {
    let hint = ''
    async function request() {
      const words = await loadWords(id, choices.value)
      const queue = buildExportQueue(tone(), words, clips, choices.value.readCount)
      hint = cutNotice(queue)
      await exportMergedAudio(queue.audioUrls, choices.value.readInterval)
    }
    return startExport(request, {
      notice: '正在生成中……请不要退出',
      isSingle: true,
      tellsReason: true,
      failed: '下载异常，请重试',
      hint: () => hint,
    })
  }

  void load()

  return {
    type,
    playback,
    choices,
    isChoosing,
    loading,
    failure,
    retry: () => failed?.(),
    start,
    exportAudio,
    preview: (word: Word) => playback.preview(word, () => loadRecording(word.word, choices.value)),
    total: computed(() => playback.words.value.length),
  }
}

export type Dictation<Word extends { word: string }> = ReturnType<typeof useDictation<Word>>

const listNotice = '正在生成播报列表……'
