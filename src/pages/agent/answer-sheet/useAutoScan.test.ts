import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import type { HeldFrame } from '@/platform/camera/photograph'
import { takenHint } from './autoScan'
import { useAutoScan } from './useAutoScan'

/** A card that lies still. */
const measure = async () => ({ paperRatio: 0.5, inkRatio: 0.1, signature: [1] })
vi.mock('./probe/probeWorker', () => ({
  createProbe: () => ({ prepare() {}, close() {}, measure }),
}))

it('looks no more once the page has been left, even in the middle of a look', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  let finishLook = () => {}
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
  expect([lookAt.mock.calls.length, vi.getTimerCount()]).toEqual([1, 0])
})

it('takes a card that lies there only once', async () => {
  vi.useFakeTimers()
  const scope = effectScope()
  onTestFinished(() => {
    scope.stop()
    vi.useRealTimers()
  })
  const send = vi.fn()
  const frame = { save: async () => 'photo' } as HeldFrame
  const { hint } = scope.run(() =>
    useAutoScan({
      isOn: () => true,
      isHeld: () => false,
      isCameraReady: () => true,
      waitingCards: () => 0,
      lookAt: (judge) => judge(frame),
      send,
    }),
  )!
  await vi.advanceTimersByTimeAsync(5000)
  expect([send.mock.calls.length, hint.value]).toEqual([1, takenHint])
})
