/*
 * Runs the score voice with a fake player that notes each recording it is asked for. Time is
 * faked, so pauses and the time limit pass only when a test advances the clock.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import type { Ending } from '@/platform/audio/audioPlayer'
import { storedValues, stubService } from '@/testSupport'
import { useScoreVoice } from './useScoreVoice'

/** Each recording takes half a second; `hanging` never ends by itself. */
function startVoice(hanging?: string) {
  vi.useFakeTimers()
  // No download succeeds, so every clip is played from its service address, in which play finds
  // the name.
  stubService(() => new Response('', { status: 404 }))
  const heard: string[] = []
  let finish: ((ending: Ending) => void) | undefined
  const player = {
    prepare: () => undefined,
    close: () => {},
    // Ends the current clip the way a real stop would; this is how the hanging one is cut off.
    stop: () => finish?.('stopped'),
    play(address: string) {
      const clip = /(\w+)\.mp3/.exec(address)![1]
      heard.push(clip)
      return new Promise<Ending>((resolve) => {
        finish = resolve
        if (clip !== hanging) setTimeout(() => resolve('ended'), 500)
      })
    },
  }
  const scope = effectScope()
  onTestFinished(() => {
    scope.stop()
    storedValues.remove('answerSheetScan:voice')
    vi.useRealTimers()
  })
  return { heard, ...scope.run(() => useScoreVoice(player))! }
}

it('speaks one score after the other; when too many wait, a failure stays', async () => {
  const { heard, toggle, announceScore, announceFailure } = startVoice('1')
  announceScore(9)
  toggle()
  announceScore(1)
  announceScore(2)
  announceScore(3)
  announceFailure()
  await vi.advanceTimersByTimeAsync(20_000)
  // The 9 came while the voice was off. The 1 was already being spoken, so 2, 3 and the failure
  // waited, one too many, and 2 was dropped.
  expect(heard.join(' ')).toBe('1 fen 3 fen weishibie')
})

it('falls silent when it is switched off, and remembers that', async () => {
  const { heard, toggle, announceScore } = startVoice()
  toggle()
  expect(storedValues.get('answerSheetScan:voice')).toBe('1')
  announceScore(23)
  announceScore(4)
  await vi.advanceTimersByTimeAsync(200)
  toggle()
  await vi.advanceTimersByTimeAsync(20_000)
  // 23 would go on with shi, 3 and fen, but switching off skips these and the waiting 4.
  expect(heard).toEqual(['2'])
  expect(storedValues.get('answerSheetScan:voice')).toBe('0')
})
