import { computed, reactive, readonly, shallowReactive, watch, watchEffect } from 'vue'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { createAudioPlayer, type AudioPlayer, type Ending } from '@/platform/audio/audioPlayer'
import { toast } from '@/platform/dialogs'
import { isFilePath, readFile } from '@/platform/files'
import { download } from '@/platform/http'
import { mediaLength } from '@/platform/media/mediaLength'
import { usePage } from '@/platform/pages'
import { normaliseVoiceDuration } from './attachFiles'

/** A recording in a list on the screen. */
export interface VoiceAttachment {
  /** Tells it apart from every other voice that is shown. */
  id: string
  name: string
  /** Empty until it is uploaded. */
  url: string
  /** The file on this phone, until it is uploaded. */
  localUrl?: string
  /** Whole seconds; 0 when unknown. */
  duration: number
  /** 1.5 is half as fast again. */
  rate?: number
}

export const toVoice = ({ url, name, duration, rate }: AttachFile): VoiceAttachment => ({
  id: url,
  // The service may send null, which as a rate would be a standstill.
  name: name || '',
  url,
  duration: normaliseVoiceDuration(duration),
  rate: rate || undefined,
})

export const voiceSource = ({ url, localUrl }: VoiceAttachment) => url || localUrl || ''

/** Lengths read from the recordings themselves, in whole seconds, by their addresses. */
const measured = shallowReactive(new Map<string, number>())
const probing = new Set<string>()

export function voiceDuration(voice: VoiceAttachment): number {
  const length = measured.get(voiceSource(voice)) ?? voice.duration
  // A recorder rounds up, so the length would change by a second once the voice plays.
  return voice.duration && Math.abs(length - voice.duration) <= 1 ? voice.duration : length
}

function noteDuration(source: string, seconds: number) {
  const whole = normaliseVoiceDuration(seconds)
  if (whole) measured.set(source, whole)
}

/** Reads the length of a voice that has none. */
async function probeAudioDuration(voice: VoiceAttachment) {
  const source = voiceSource(voice)
  if (!source || isFilePath(source) || voiceDuration(voice) || probing.has(source)) return
  probing.add(source)
  noteDuration(source, await mediaLength(source))
  probing.delete(source)
}

/** The voice that was tapped last. There is one for the whole app: no two ever sound together. */
const playing = reactive({ id: '', isPlaying: false, position: 0 })
let player: AudioPlayer | undefined
/** The playback that may still change what is shown. */
let current: object | undefined
let leavePage: (() => void) | undefined

/** Keeps the position on the screen, but the next tap starts from the beginning. */
function pause() {
  current = undefined
  leavePage?.()
  playing.isPlaying = false
  player?.stop()
}

/** Stops the voice with this id, or whichever is playing. */
export function stopVoice(id = playing.id) {
  if (id !== playing.id) return
  pause()
  Object.assign(playing, { id: '', position: 0 })
}

/** Plays voices for the component's page, and falls silent when that is closed or covered. */
export function useVoicePlayer() {
  const { isOnTop } = usePage()

  async function playVoiceAttachment(voice: VoiceAttachment, failed: string) {
    stopVoice()
    const playback = (current = {})
    leavePage = watch(isOnTop, (isSeen) => isSeen || stopVoice())
    Object.assign(playing, { id: voice.id, isPlaying: true })
    const ending = await sound(voice, () => current === playback)
    if (current !== playback) return
    stopVoice()
    if (ending === 'failed') toast(failed)
  }

  return {
    playing: readonly(playing),
    /** Pauses the voice that is playing; any other one starts from its beginning. */
    toggleVoice(voice: VoiceAttachment, failed = '录音播放失败') {
      if (playing.isPlaying && playing.id === voice.id) pause()
      else if (voiceSource(voice)) void playVoiceAttachment(voice, failed)
    },
  }
}

/** What a view of one voice shows. It finds out the length, too. */
export function useVoiceProgress(voice: () => VoiceAttachment) {
  watchEffect(() => void probeAudioDuration(voice()))
  const isCurrent = computed(() => playing.id === voice().id)
  return {
    isPlaying: computed(() => isCurrent.value && playing.isPlaying),
    position: computed(() => (isCurrent.value ? playing.position : 0)),
    duration: computed(() => voiceDuration(voice())),
  }
}

async function sound(voice: VoiceAttachment, isCurrent: () => boolean): Promise<Ending> {
  const speaker = (player ??= createAudioPlayer())
  const source = voiceSource(voice)
  const options = {
    rate: voice.rate,
    onProgress(position: number, length: number) {
      playing.position = position
      noteDuration(source, length)
    },
  }

  async function playFile(reading: Promise<Blob>): Promise<Ending> {
    const file = await reading.catch(() => undefined)
    if (!isCurrent()) return 'stopped'
    if (!file) return 'failed'
    const url = URL.createObjectURL(file)
    return speaker.play(url, options).finally(() => URL.revokeObjectURL(url))
  }

  if (isFilePath(source)) {
    speaker.prepare()
    return playFile(readFile(source))
  }
  const ending = await speaker.play(source, options)
  // Some phones cannot play a recording while it loads, but can once it is there.
  return ending === 'failed' && isCurrent() ? playFile(downloadVoice(source)) : ending
}

async function downloadVoice(url: string): Promise<Blob> {
  const { status, body } = await download({ url })
  if (status >= 400) throw new Error(`The recording was not found: ${status}`)
  return body
}
