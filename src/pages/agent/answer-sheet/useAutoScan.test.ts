/*
 * Runs the automatic scan on fake timers, with a probe that sees either a card or an empty table.
 * The composable needs an effect scope, because stopping the scope is what ends its looks.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import type { HeldFrame } from '@/platform/camera/photograph'
import { takenHint } from './autoScan'
import { useAutoScan } from './useAutoScan'

/** A card that lies still, or an empty table. */
let isCardThere = true
/**
 * The signature never changes, so two cards look the same and only the empty table between them
 * tells them apart.
 */
const measure = async () => ({ paperRatio: isCardThere ? 0.5 : 0, inkRatio: 0.1, signature: [1] })
vi.mock('./probe/probeWorker', () => ({
  createProbe: () => ({ prepare() {}, close() {}, measure }),
}))

it('looks no more once the page has been left, even in the middle of a look', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  let finishLook = () => {}
  // The look stays open until the test rejects it, so the scope can be stopped in the middle.
  const lookAt = vi.fn(() => new Promise<never>((_, reject) => (finishLook = () => reject('left'))))
  const scope = effectScope()
  scope.run(() =>
    useAutoScan({
      isOn: () => true,
      isHeld: () => false,
      isCameraReady: () => true,
      waitingCards: () => 0,
      lookAt,
      send() {},
    }),
  )
  await vi.advanceTimersByTimeAsync(1000)
  expect(lookAt).toHaveBeenCalledOnce()
  scope.stop()
  finishLook()
  await vi.advanceTimersByTimeAsync(1000)
  // Without the pause set on disposal, the end of the look would schedule another one.
  expect([lookAt.mock.calls.length, vi.getTimerCount()]).toEqual([1, 0])
})

it('takes a card that lies there only once, and the next one when she has answered', async () => {
  vi.useFakeTimers()
  const scope = effectScope()
  onTestFinished(() => {
    scope.stop()
    vi.useRealTimers()
  })
  const send = vi.fn()
  let isHeld = false
  const frame = { save: async () => 'photo' } as HeldFrame
  const { hint } = scope.run(() =>
    useAutoScan({
      isOn: () => true,
      isHeld: () => isHeld,
      isCameraReady: () => true,
      waitingCards: () => 0,
      lookAt: (judge) => judge(frame),
      send,
    }),
  )!
  await vi.advanceTimersByTimeAsync(5000)
  expect([send.mock.calls.length, hint.value]).toEqual([1, takenHint])

  // The cards are swapped quickly while she is asked about the first one, and look alike.
  isHeld = true
  // A look follows every 100 ms after a card was taken, so 150 ms are enough to notice the empty
  // table.
  isCardThere = false
  await vi.advanceTimersByTimeAsync(150)
  isCardThere = true
  await vi.advanceTimersByTimeAsync(2000)
  expect(send).toHaveBeenCalledOnce()
  // While held, the new card was judged but not remembered, so the next look sends it.
  isHeld = false
  await vi.advanceTimersByTimeAsync(2000)
  expect([send.mock.calls.length, hint.value]).toEqual([2, takenHint])
})
