/*
 * Runs the playback of a dictation against a fake player and fake timers, so that a minute passes
 * at once. Each test opens a small component around the composable, taps its controls, lets
 * seconds pass and compares the log, whose entries give the second and the recording, such as '3
 * a'. With the default rules the tone takes one second and the wait after it two, so the first
 * word starts at 3; a word and its pause then take four.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { defineComponent } from 'vue'
import { dialogs } from '@/platform/dialogs'
import type { AudioPlayer, Ending } from '@/platform/audio/audioPlayer'
import { createHooks, pageKey } from '@/platform/pages/hooks'
import { usePlayback, type Playback, type PlaybackOptions } from './usePlayback'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Each recording takes a second; one whose name contains "broken" fails at once. */
function fakePlayer(log: string[]): AudioPlayer {
  // Settles the promise of the latest recording; stopping or starting another ends it as
  // 'stopped'.
  let finish: ((ending: Ending) => void) | undefined
  const stop = () => {
    finish?.('stopped')
    finish = undefined
  }
  return {
    stop,
    prepare: () => {},
    close: stop,
    play(address) {
      stop()
      log.push(`${Math.round((Date.now() - start) / 1000)} ${address}`)
      return new Promise((resolve) => {
        // The timer of a recording that was stopped or replaced finds another function here and
        // does nothing.
        const own = (finish = resolve)
        const isBroken = address.includes('broken')
        setTimeout(
          () => finish === own && resolve(isBroken ? 'failed' : 'ended'),
          isBroken ? 0 : 1000,
        )
      })
    },
  }
}

let start = 0
type Word = string[]

function open(words: Word[], options: Partial<PlaybackOptions<Word>> = {}) {
  // The fake timers replace the clock too, so the logged seconds are exact.
  start = Date.now()
  const log: string[] = []
  let playback!: Playback<Word>
  const rules = {
    clipsOf: (clips: Word) => clips,
    readCount: () => 1,
    readInterval: () => 3,
    tone: () => 'tone',
    waitAfterTone: 2,
    skipsUnplayable: true,
    unplayable: 'unplayable',
    announcesAgain: false,
  }
  // Stands in for the hooks of a real page, so that a test can hide the page by calling the
  // handlers registered there.
  const hooks = createHooks()
  mount(
    defineComponent(() => {
      playback = usePlayback<Word>({ ...rules, ...options }, fakePlayer(log))
      return () => null
    }),
    { global: { provide: { [pageKey as symbol]: { hooks } } } },
  )
  playback.words.value = words
  // The async variant also lets promises settle between timers, which the chain of recordings and
  // pauses depends on.
  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
  const hide = () => hooks.hide.forEach((handler) => handler(0))
  return { ...playback, log, pass, hide }
}

it('announces the dictation, reads each word and pauses after it', async () => {
  const page = open([['a'], ['b']], { readCount: () => 2 })
  page.toggle()
  await page.pass(30)
  expect(page.log).toEqual(['0 tone', '3 a', '7 a', '11 b', '15 b'])
  // Once finished, the index is the number of words, one past the last.
  expect([page.isFinished.value, page.isPlaying.value, page.index.value]).toEqual([true, false, 2])
})

// Skipping drops the whole second word, even though its 'x' could be played. Otherwise the empty
// recording takes no time but keeps its pause: from 7 to 10, then 'x', then 'd' at 14.
it.each([
  ['skips a word without a recording', true, ['0 tone', '3 c', '7 d']],
  ['goes on as if it had been played', false, ['0 tone', '3 c', '10 x', '14 d']],
])('%s', async (_, skipsUnplayable, heard) => {
  const page = open([['c'], ['', 'x'], ['d']], { skipsUnplayable })
  page.toggle()
  await page.pass(30)
  expect(page.log).toEqual(heard)
})

it('stops at a word that cannot be loaded, and goes on with it', async () => {
  const words = [['a'], ['broken'], ['c']]
  const page = open(words)
  page.toggle()
  await page.pass(8)
  expect([page.isPlaying.value, page.isFinished.value, page.index.value]).toEqual([false, false, 1])
  expect(dialogs.toast?.text).toContain('请检查网络')
  // Replaces the address in place; playback goes on at index 1 with 'b' and does not repeat the
  // tone.
  words[1][0] = 'b'
  page.toggle()
  await page.pass(30)
  expect(page.log).toEqual(['0 tone', '3 a', '7 broken', '8 b', '12 c'])
})

it('goes on with the same word after a look at another app', async () => {
  const page = open([['a'], ['b']], { tone: () => undefined })
  page.toggle()
  await page.pass(4)
  page.hide()
  await page.pass(60)
  page.toggle()
  // No time passes after the tap, so the word must start within the tap itself.
  expect(page.log).toEqual(['0 a', '4 b', '64 b'])
})

it('pauses within a pause, and reads the same word again', async () => {
  const page = open([['a'], ['b'], ['c']], { tone: () => undefined })
  page.toggle()
  await page.pass(6)
  // At second 6, 'b' has been heard and its pause runs until 8. Stopping there keeps index 1, so
  // 'b' is read again at 66.
  page.toggle()
  await page.pass(60)
  expect([page.isPlaying.value, page.isSounding.value, page.index.value]).toEqual([false, false, 1])
  page.toggle()
  page.next()
  await page.pass(60)
  expect(page.log).toEqual(['0 a', '4 b', '66 b', '66 c'])
})

it('goes back and forth', async () => {
  const page = open([['a'], ['b']])
  page.toggle()
  page.next()
  // The tone cannot be skipped; the tap only shows a notice.
  expect(dialogs.toast?.text).toBe('请等待提示播报播放完毕')
  await page.pass(3)
  page.next()
  // The second tap leaves the last word and so finishes the dictation; going back from there reads
  // 'b' again.
  page.next()
  await page.pass(0)
  expect([page.isFinished.value, page.index.value]).toEqual([true, 2])
  page.previous()
  page.previous()
  page.previous()
  page.toggle()
  page.previous()
  await page.pass(0)
  expect(page.log).toEqual(['0 tone', '3 a', '3 b', '3 b', '3 a', '3 tone', '3 a'])
})

it('plays a single word only if nothing else was tapped meanwhile', async () => {
  const page = open([['a'], ['b']])
  let reply!: (address: string) => void
  const late = new Promise<string>((resolve) => (reply = resolve))
  const preview = page.preview(['a'], () => late)
  expect(page.previewed.value).toEqual(['a'])
  // Hiding the page cancels the preview, so the address that arrives afterwards is not played.
  page.hide()
  reply('late')
  await preview
  expect([page.log, page.previewed.value]).toEqual([[], undefined])

  await page.preview(['b'], () => Promise.reject(new Error()))
  expect(dialogs.toast?.text).toBe('无法获取单词音频，请检查单词')
})

it('keeps the screen lit while it plays', async () => {
  const release = vi.fn()
  const request = vi.fn(async () => ({ release }))
  vi.stubGlobal('navigator', { ...navigator, wakeLock: { request } })
  onTestFinished(() => void vi.unstubAllGlobals())
  const page = open([['a'], ['b']])
  page.toggle()
  await page.pass(4)
  // One request covers the tone, the wait and the first word; the lock is not given up during
  // pauses.
  expect([request.mock.calls.length, release.mock.calls.length]).toEqual([1, 0])
  await page.pass(60)
  expect([page.isFinished.value, release.mock.calls.length]).toEqual([true, 1])
})
