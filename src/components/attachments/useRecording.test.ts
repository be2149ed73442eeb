/*
 * Drives the recorder with fake time and a fake device, which opens only once `openDevice` is
 * called and whose reports the tests send themselves. The seconds that are counted and the
 * `length` of the device are set independently, because a large gap between them makes the
 * recorder ask. `record` starts and lets time pass, `finish` ends, and `answer` settles the open
 * question; each flushes the promises, since the recorder goes on only after several awaits.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { defineComponent } from 'vue'
import type { RecorderOptions } from '@/platform/audio/recorder'
import { dialogs } from '@/platform/dialogs'
import { mayDiscardVoice } from './mayDiscardVoice'
import { useRecording, type RecordedVoice } from './useRecording'

beforeEach(() => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
})

/** A page with a recorder, whose device the test plays. `length` is what the device has recorded. */
function open() {
  const kept: RecordedVoice[] = []
  const device = { length: 0, isOpen: false, reports: undefined as RecorderOptions | undefined }
  let openDevice = () => {}
  // Once resolved it stays so, and later recordings of the same test open without waiting.
  const opening = new Promise<void>((resolve) => (openDevice = resolve))
  const close = () => (device.isOpen = false)
  const closeSheet = vi.fn()
  async function startRecorder(reports: RecorderOptions) {
    await opening
    Object.assign(device, { isOpen: true, reports })
    const finish = async () => {
      close()
      return { path: 'tmp/1/录音.mp3', length: device.length }
    }
    return { cancel: close, finish }
  }
  let recording!: ReturnType<typeof useRecording>
  const page = mount(
    defineComponent(() => {
      const options = { keep: (voice: RecordedVoice) => kept.push(voice), close: closeSheet }
      recording = useRecording(options, async () => ({ startRecorder }))
      return () => null
    }),
  )
  return {
    ...recording,
    kept,
    device,
    closeSheet,
    page,
    openDevice,
    async record(seconds: number) {
      openDevice()
      void recording.start()
      await flushPromises()
      await vi.advanceTimersByTimeAsync(seconds * 1000)
    },
    async finish() {
      void recording.finish()
      await flushPromises()
    },
  }
}

const answer = async (choice: 'confirmed' | 'refused') => {
  dialogs.modals[0].answer(choice)
  await flushPromises()
}

// Lengths are rounded up: 3001 ms are 3.001 s and kept as 4, and 40 ms still count as 1.
it.each([
  [3000, 3],
  [3001, 4],
  [40, 1],
])('keeps a recording of %i ms as one of %i s', async (length, duration) => {
  const { record, finish, device, kept } = open()
  await record(length / 1000)
  device.length = length
  await finish()
  expect(kept).toEqual([{ path: 'tmp/1/录音.mp3', duration }])
  expect(device.isOpen).toBe(false)
})

it('ends by itself after ten minutes, and keeps the recording', async () => {
  const { record, device, kept } = open()
  // Devices end a little late, and files end with a whole frame.
  device.length = 600_040
  // The 600th tick finishes the recording, and the last second passes without a timer. The file's
  // 600.04 s round up to 601 and are cut to 600.
  await record(601)
  expect(kept).toMatchObject([{ duration: 600 }])
})

it('releases the microphone when it is cancelled, even before it has opened, and can begin again', async () => {
  const { start, cancel, openDevice, record, device, closeSheet, kept, page } = open()
  void start()
  await flushPromises()
  // There is no recorder to cancel yet. The start is merely disowned, and releases the device
  // itself once that has opened.
  cancel()
  openDevice()
  await flushPromises()
  expect(device.isOpen).toBe(false)

  await record(5)
  expect(device.isOpen).toBe(true)
  cancel()
  // Cancelling leaves `close` uncalled; only a finish or a failure calls it.
  expect([device.isOpen, closeSheet.mock.calls.length]).toEqual([false, 0])

  await record(5)
  page.unmount()
  // A late report from a recording that is no longer current must neither finish nor keep
  // anything.
  device.reports!.onEnded('full')
  await flushPromises()
  expect([device.isOpen, kept]).toEqual([false, []])
})

it('stands still during a call, and asks afterwards whether to keep the recording', async () => {
  const { record, finish, device, kept, seconds } = open()
  await record(10)
  device.reports!.onInterrupted()
  // These thirty ticks are skipped, which leaves the 10 s that were counted before the call.
  await vi.advanceTimersByTimeAsync(30_000)
  expect(seconds.value).toBe(10)
  device.reports!.onResumed()
  expect(dialogs.toast?.text).toBe('录音已恢复')
  await vi.advanceTimersByTimeAsync(2000)
  device.length = 12_000
  await finish()
  // Nothing is missing, 12 s against 12 s: the interruption alone raises the question.
  expect(dialogs.modals[0].content).toContain('界面计时 00:12，实际只录到 00:12')
  await answer('confirmed')
  expect(kept).toMatchObject([{ duration: 12 }])
})

it('asks when the microphone has gone, and when much is missing', async () => {
  const { record, finish, device, kept } = open()
  await record(20)
  // Timer and file agree here, so it is the lost microphone that makes it ask.
  device.length = 20_000
  device.reports!.onEnded('microphoneLost')
  await flushPromises()
  await answer('refused')
  expect(kept).toEqual([])

  await record(60)
  // 10 s are missing, more than the 5 s that are tolerated.
  device.length = 50_000
  await finish()
  await answer('refused')
  await record(60)
  // Only 3 s are missing, so it is kept without a question.
  device.length = 57_000
  await finish()
  expect(kept).toMatchObject([{ duration: 57 }])
})

it('asks before a recording is deleted that takes more than a moment to make again', async () => {
  // Ten seconds is the longest that goes without a question.
  expect(await mayDiscardVoice(10)).toBe(true)
  const decision = mayDiscardVoice(75)
  expect(dialogs.modals[0].content).toContain('01:15')
  await answer('refused')
  expect(await decision).toBe(false)
})
