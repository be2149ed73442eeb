/*
 * Plays voices through a fake loudspeaker whose events the tests send by hand. `open` mounts a
 * component just to give `useVoicePlayer` a place to run, and `report` sends an event and then
 * lets the pending promises run, since the player's answer to it passes through several awaits.
 * The speaker and the playing state are shared by all the tests, so each one ends by stopping its
 * voice.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { defineComponent } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { stopVoice, useVoicePlayer, voiceDuration } from './homeworkVoice'

/** The phone's loudspeaker, which the test plays. */
const speaker = Object.assign(new EventTarget(), {
  src: '',
  currentTime: 0,
  duration: NaN,
  play: async () => {},
  pause() {},
})
const report = async (event: string) => {
  speaker.dispatchEvent(new Event(event))
  await flushPromises()
}

beforeEach(() => {
  vi.stubGlobal(
    'Audio',
    class {
      /**
       * An object returned from a constructor replaces the new instance, so `new Audio()` gives
       * the shared speaker.
       */
      constructor() {
        return speaker
      }
    },
  )
  vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:copy')
  onTestFinished(() => {
    stopVoice()
    vi.unstubAllGlobals()
    vi.restoreAllMocks()
  })
})

function open() {
  let player!: ReturnType<typeof useVoicePlayer>
  mount(
    defineComponent(() => {
      player = useVoicePlayer()
      return () => null
    }),
  )
  return player
}

const voice = (id: string, duration = 0) => ({
  id,
  name: id,
  url: `https://files.cn/${id}.mp3`,
  duration,
})

it('plays one voice at a time, and a paused one again from its beginning', async () => {
  const { playing, toggleVoice } = open()
  toggleVoice(voice('a'))
  Object.assign(speaker, { currentTime: 2, duration: 7.6 })
  await report('timeupdate')
  expect(playing).toEqual({ id: 'a', isPlaying: true, position: 2 })
  // The voice itself has no length, so the measured one counts: 7.6 s, rounded to 8.
  expect(voiceDuration(voice('a'))).toBe(8)

  toggleVoice(voice('a'))
  expect(playing).toEqual({ id: 'a', isPlaying: false, position: 2 })
  // A paused voice is not resumed: the tap starts a new playback, which first resets the position
  // from 2 to 0.
  toggleVoice(voice('a'))
  expect(playing).toEqual({ id: 'a', isPlaying: true, position: 0 })

  toggleVoice(voice('b'))
  await flushPromises()
  expect(playing).toEqual({ id: 'b', isPlaying: true, position: 0 })
  await report('ended')
  expect(playing).toEqual({ id: '', isPlaying: false, position: 0 })
})

it('downloads a voice once that cannot be played from its address', async () => {
  const downloads = stubService(() => 'mp3')
  const { playing, toggleVoice } = open()
  toggleVoice(voice('a'))
  await report('error')
  expect([speaker.src, playing.isPlaying]).toEqual(['blob:copy', true])
  // Now the copy fails, too. Only a failure at the address leads to a download, so this one ends
  // the playback.
  await report('error')
  expect([downloads.length, playing.isPlaying]).toEqual([1, false])
  expect(dialogs.toast?.text).toBe('录音播放失败')
})

it('does not play the downloaded copy of a voice that was stopped meanwhile', async () => {
  let arrive = () => {}
  stubService(() => new Promise<void>((resolve) => (arrive = resolve)))
  const { playing, toggleVoice } = open()
  toggleVoice(voice('a'))
  await report('error')
  toggleVoice(voice('b'))
  // By now b is current, so the copy of a is dropped before it reaches the speaker.
  arrive()
  await flushPromises()
  expect([speaker.src, playing.id]).toEqual([voice('b').url, 'b'])
})
