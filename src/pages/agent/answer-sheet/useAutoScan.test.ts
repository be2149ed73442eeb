import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import { useAutoScan } from './useAutoScan'

vi.mock('./probe/probeWorker', () => ({ createProbe: () => ({ prepare() {}, close() {} }) }))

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
      waitingPhotos: () => 0,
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
