/*
 * Turns scores and failures into short recordings and plays them one after the other. An
 * announcement goes into a short waiting list, which a single loop empties clip by clip. Clips are
 * downloaded ahead when the voice is on; one that is not there yet is played from its address. The
 * switch is remembered on the device, and leaving the scope stops the sound and releases the
 * downloads.
 */
import { onScopeDispose, ref } from 'vue'
import { contentUrl } from '@/config/contentFiles'
import { createAudioPlayer, type AudioPlayer } from '@/platform/audio/audioPlayer'
import { download } from '@/platform/http'
import { deviceKey } from '@/platform/storage'
import { clips, scoreToSpeechClips, type Clip } from './scoreClips'

interface Announcement {
  clips: Clip[]
  /** A failure: the teacher has to do something about it. */
  isCritical: boolean
}

const voiceKey = deviceKey<'0' | '1'>('answerSheetScan:voice')
const clipTimeLimit = 3000
const gap = 80
const mostWaiting = 2

/** Speaks each score, so that the teacher can keep her eyes on the cards. */
export function useScoreVoice(player: AudioPlayer = createAudioPlayer()) {
  const isOn = ref(voiceKey.get() === '1')
  // Holds only what has not begun: the announcement being spoken has already been taken out.
  const waiting: Announcement[] = []
  let isSpeaking = false

  /** Addresses of the downloaded recordings. */
  const local = new Map<Clip, string>()
  let isPreloaded = false
  let isClosed = false

  function preload() {
    if (isPreloaded) return
    // Set before the downloads, so that switching off and on does not repeat them. A clip that
    // failed is simply missing from the map.
    isPreloaded = true
    for (const clip of clips) fetchClip(clip).catch(console.warn)
  }

  async function fetchClip(clip: Clip) {
    const { status, body } = await download({ url: addressOf(clip) })
    // Once the scope has ended, nothing would revoke a new object URL.
    if (status === 200 && !isClosed) local.set(clip, URL.createObjectURL(body))
  }

  if (isOn.value) preload()
  onScopeDispose(() => {
    isClosed = true
    silence()
    player.close()
    for (const address of local.values()) URL.revokeObjectURL(address)
  })

  function silence() {
    // Must come before the stop: the clip that ends then lets the loop go on, and the remaining
    // clips are skipped only because the voice is off.
    isOn.value = false
    waiting.length = 0
    player.stop()
  }

  function toggle() {
    if (isOn.value) silence()
    else {
      isOn.value = true
      prepare()
      preload()
    }
    // Stored here and not in silence, which also runs when the page is left and would otherwise
    // wipe out the teacher's choice.
    voiceKey.set(isOn.value ? '1' : '0')
  }

  /** Call it in a tap: a phone lets nothing be heard before. */
  function prepare() {
    if (isOn.value && !isSpeaking) player.prepare()
  }

  async function announce(announcement: Announcement) {
    if (!isOn.value) return
    waiting.push(announcement)
    dropSurplus(waiting)
    // The loop already running will reach the new announcement; a second one would mix the clips
    // of both.
    if (isSpeaking) return
    isSpeaking = true
    while (waiting.length) {
      for (const clip of waiting.shift()!.clips) await speak(clip)
    }
    isSpeaking = false
  }

  async function speak(clip: Clip) {
    const downloaded = local.get(clip)
    const isHeard = !!downloaded && (await playAudioClip(downloaded))
    // Also reached when the downloaded copy failed or ran into the time limit, so a clip can be
    // tried twice.
    if (!isHeard) await playAudioClip(addressOf(clip))
    await new Promise((resolve) => setTimeout(resolve, gap))
  }

  /** Resolves to whether it was played to its end. */
  async function playAudioClip(address: string): Promise<boolean> {
    if (!isOn.value) return false
    // The method is passed on its own, so a player's stop must work without its object as this.
    const timer = setTimeout(player.stop, clipTimeLimit)
    const ending = await player.play(address)
    // Left running, the timer would cut short a later clip.
    clearTimeout(timer)
    return ending === 'ended'
  }

  return {
    isOn,
    toggle,
    prepare,
    announceScore: (score: number) =>
      void announce({ clips: scoreToSpeechClips(score), isCritical: false }),
    announceFailure: () => void announce({ clips: ['weishibie'], isCritical: true }),
  }
}

const addressOf = (clip: Clip) => contentUrl(`audio/score/${clip}.mp3`)

/** Scores go before failures. */
function dropSurplus(waiting: Announcement[]) {
  if (waiting.length <= mostWaiting) return
  // The oldest score goes first: 2, 3, failure becomes 3, failure. With failures alone the index
  // is -1, and the oldest failure goes.
  const at = waiting.findIndex(({ isCritical }) => !isCritical)
  waiting.splice(Math.max(at, 0), 1)
}
