/*
 * Takes one voice at a time from the first tap to a kept file. `start` loads the recorder, opens
 * the device and counts seconds; `finish` is reached from the caller, the last tick, the device's
 * own end or a hidden page, and passes the voice to `keep` or removes its file. Each start puts a
 * fresh object in `current`, and the start and its reports compare theirs with it, so that a
 * cancelled recording cannot disturb a later one.
 */
import { onScopeDispose, ref } from 'vue'
import type { Recorder, Recording } from '@/platform/audio/recorder'
import { askModal, toast } from '@/platform/dialogs'
import { removeFile } from '@/platform/files'
import { onPageHide } from '@/platform/pages'
import { timeText } from './attachFiles'

export interface RecordedVoice {
  path: string
  /** Whole seconds. */
  duration: number
}

interface Options {
  keep: (voice: RecordedVoice) => void
  /** The recording is finished, or has failed. */
  close: () => void
}

const longest = 600
const failed = '录音失败，请重试'

export const loadRecorder = () => import('@/platform/audio/recorder')

/** Records one voice at a time. Whatever the device reports after its end is ignored. */
export function useRecording({ keep, close }: Options, load = loadRecorder) {
  const isRecording = ref(false)
  const isPaused = ref(false)
  const seconds = ref(0)

  /** The recording whose reports still count. */
  let current: object | undefined
  let recorder: Recorder | undefined
  let wasInterrupted = false
  let timer: ReturnType<typeof setInterval> | undefined
  let hasLeft = false

  function tick() {
    // The interval runs on during an interruption; its ticks just don't count.
    if (isPaused.value) return
    seconds.value += 1
    if (seconds.value >= longest) void finish()
  }

  function end() {
    clearInterval(timer)
    // Without `current`, late reports are ignored and `start` may run again.
    current = recorder = undefined
    isRecording.value = isPaused.value = false
  }

  async function start() {
    if (current) return
    const own = (current = {})
    const ifCurrent = (handle: () => void) => () => current === own && handle()
    seconds.value = 0
    wasInterrupted = false
    try {
      const module = await load().catch((error) => {
        // The catch below shows the message to the user, so the loader's own error becomes the
        // cause.
        throw new Error(failed, { cause: error })
      })
      if (current !== own) return
      const started = await module.startRecorder({
        maxLength: longest * 1000,
        onInterrupted: ifCurrent(() => (wasInterrupted = isPaused.value = true)),
        onResumed: ifCurrent(() => {
          isPaused.value = false
          toast('录音已恢复')
        }),
        onEnded: (reason) => {
          if (current !== own) return
          // Once set it stays set: a normal end does not undo an earlier interruption.
          wasInterrupted ||= reason === 'microphoneLost'
          void finish()
        },
      })
      // Cancelled while the device was opening, when `recorder` was still empty and `cancel` had
      // nothing to release.
      if (current !== own) return started.cancel()
      recorder = started
      isRecording.value = true
      timer = setInterval(tick, 1000)
    } catch (error) {
      if (current !== own) return
      end()
      close()
      toast((error as Error).message)
    }
  }

  async function finish() {
    if (!recorder) return
    // Comes before `end`, which clears `recorder`. As `end` runs before the wait, a second
    // `finish`, say from `onEnded`, returns at once.
    const finishing = recorder.finish()
    // Copied now, because a new `start` during the wait resets the flag.
    const isDoubtful = wasInterrupted
    end()
    close()
    let recording: Recording
    try {
      recording = await finishing
    } catch {
      if (!hasLeft) toast(failed)
      return
    }
    const duration = Math.min(Math.max(1, Math.ceil(recording.length / 1000)), longest)
    const isShort = seconds.value * 1000 - recording.length > 5000
    // Once the page is gone there is nobody to ask, and the file is removed.
    const needsAnswer = (isDoubtful || isShort) && !hasLeft
    const isKept = !needsAnswer || (await isWanted(seconds.value, duration))
    // `hasLeft` is read again, since the page may go while the question is open.
    if (isKept && !hasLeft) keep({ path: recording.path, duration })
    else void removeFile(recording.path)
  }

  function cancel() {
    recorder?.cancel()
    end()
  }

  // In the background a phone takes the microphone away.
  onPageHide(() => void finish())
  onScopeDispose(() => {
    // Set before anything else for a `finish` that still waits for its file: it then shows no
    // message and keeps nothing.
    hasLeft = true
    cancel()
  })

  return { isRecording, isPaused, seconds, start, finish, cancel }
}

/** Only a clear no discards it: a recording cannot be made again. */
async function isWanted(timed: number, recorded: number): Promise<boolean> {
  const answer = await askModal({
    title: '录音可能不完整',
    content: `界面计时 ${timeText(timed)}，实际只录到 ${timeText(recorded)}，录音可能被系统打断（来电、切后台等）。仍要保存这段录音吗？`,
    confirmText: '保存',
    cancelText: '放弃',
    danger: 'cancel',
  })
  return answer !== 'refused'
}
