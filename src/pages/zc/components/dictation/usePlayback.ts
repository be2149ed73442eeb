import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { toast } from '@/platform/dialogs'
import { createAudioPlayer, type AudioPlayer } from '@/platform/audio/audioPlayer'
import { useLitScreen } from '@/platform/litScreen'
import { onPageHide } from '@/platform/pages'

export interface PlaybackOptions<Word> {
  /** The recordings of one reading, in order; an empty one is missing. */
  clipsOf(word: Word): string[]
  readCount(): number
  /** Seconds after each recording. */
  readInterval(): number
  /** The announcement before the first word, if there is to be one. */
  tone(): string | undefined
  waitAfterTone: number
  /**
   * A missing recording ends its word, and the next one follows at once. Otherwise the reading goes on
   * as if it had been played.
   */
  skipsUnplayable: boolean
  /** Told when a recording is missing. */
  unplayable: string
  /** Going back to the first word has it announced again. */
  announcesAgain: boolean
}

/**
 * Reads the words of a dictation aloud, as one sequence of recordings and pauses. Whatever the
 * teacher taps ends the sequence, and may begin another.
 */
export function usePlayback<Word>(
  options: PlaybackOptions<Word>,
  player: AudioPlayer = createAudioPlayer(),
) {
  const { waitAfterTone, skipsUnplayable, unplayable, announcesAgain } = options
  const words = shallowRef<Word[]>([])
  /** Where it is in the words; their number when it is past the last. */
  const index = ref(0)
  const isPlaying = ref(false)
  const isFinished = ref(false)
  const isSounding = ref(false)
  const isAnnouncing = ref(false)
  const previewed = shallowRef<Word>()

  /** The sequence that may go on. */
  let current: object | undefined
  let endWait: (() => void) | undefined

  function cancel() {
    current = undefined
    endWait?.()
    player.stop()
    isPlaying.value = isSounding.value = isAnnouncing.value = false
    previewed.value = undefined
  }

  function wait(seconds: number): Promise<void> {
    return new Promise((resolve) => {
      const timer = setTimeout(resolve, seconds * 1000)
      endWait = () => {
        clearTimeout(timer)
        resolve()
      }
    })
  }

  async function sound(address: string) {
    isSounding.value = true
    const ending = await player.play(address)
    // A stopped one belongs to the past: another may be sounding already.
    if (ending !== 'stopped') isSounding.value = false
    return ending
  }

  async function readFrom(start: number, isAnnounced: boolean) {
    cancel()
    const sequence = (current = {})
    const isOver = () => current !== sequence
    index.value = start
    isPlaying.value = true
    isFinished.value = false

    const tone = isAnnounced && options.tone()
    if (tone) {
      isAnnouncing.value = true
      const ending = await sound(tone)
      if (isOver()) return
      isAnnouncing.value = false
      if (ending === 'ended' || !skipsUnplayable) await wait(waitAfterTone)
      if (isOver()) return
    }
    for (; index.value < words.value.length; index.value += 1) {
      await readWord(words.value[index.value], isOver)
      if (isOver()) return
    }
    isPlaying.value = false
    isFinished.value = true
  }

  async function readWord(word: Word, isOver: () => boolean) {
    const reading = options.clipsOf(word)
    for (const clip of Array.from({ length: options.readCount() }, () => reading).flat()) {
      const ending = clip && (await sound(clip))
      if (isOver()) return
      // Without a network, the rest of the words would pass unread.
      if (ending === 'failed') {
        toast('录音加载失败，请检查网络，再点播放继续')
        return cancel()
      }
      if (!clip) toast(unplayable)
      if (!clip && skipsUnplayable) return
      await wait(options.readInterval())
      if (isOver()) return
    }
  }

  const isAtEnd = () => index.value >= words.value.length
  const hasWords = computed(() => words.value.length > 0)

  const replay = () => hasWords.value && readFrom(0, true)

  function toggle() {
    if (isPlaying.value) return cancel()
    const start = isAtEnd() ? 0 : index.value
    if (hasWords.value) void readFrom(start, start === 0)
  }

  function next() {
    if (isAnnouncing.value) return toast('请等待提示播报播放完毕')
    if (isAtEnd()) void replay()
    else void readFrom(index.value + 1, false)
  }

  function previous() {
    if (!hasWords.value) return
    if (index.value === 0 && (isPlaying.value || announcesAgain)) return replay()
    const start = Math.max(0, index.value - 1)
    void readFrom(start, announcesAgain && start === 0)
  }

  /** Plays one word of the list; the dictation pauses where it is. */
  async function preview(word: Word, fetchRecording: () => Promise<string>) {
    cancel()
    const sequence = (current = {})
    previewed.value = word
    player.prepare()
    try {
      const recording = await fetchRecording()
      if (current !== sequence) return
      const ending = await sound(recording)
      if (ending === 'failed') throw new Error(`No recording at ${recording}`)
    } catch (error) {
      console.warn(error)
      if (current === sequence) toast('无法获取单词音频，请检查单词')
    }
    if (current === sequence) previewed.value = undefined
  }

  // A phone that locks itself would hide the page.
  useLitScreen(() => isPlaying.value)
  onPageHide(cancel)
  onScopeDispose(() => {
    cancel()
    player.close()
  })

  return {
    words,
    index,
    isPlaying,
    isFinished,
    isSounding,
    previewed,
    toggle,
    next,
    previous,
    replay,
    preview,
  }
}

export type Playback<Word> = ReturnType<typeof usePlayback<Word>>
