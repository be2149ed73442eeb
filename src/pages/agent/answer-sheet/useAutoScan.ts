import { onScopeDispose, ref, watch } from 'vue'
import type { HeldFrame } from '@/platform/camera/photograph'
import { firstView, holdHint, judgeView, takenHint } from './autoScan'
import { createProbe } from './probe/probeWorker'

const interval = 350
/** Neighbours' cards look almost the same: the swap shows only while the hand moves. */
const takenInterval = 100
const queueFullInterval = 600
const queueLimit = 3

/** Looks at the camera's picture again and again, and sends each card once it lies still. */
export function useAutoScan(options: {
  /** The automatic scan is chosen, and the camera is on. */
  isOn(): boolean
  /** A question to the teacher waits: no card is taken meanwhile, though it may change. */
  isHeld(): boolean
  isCameraReady(): boolean
  /** Cards that the service doesn't have yet. */
  waitingCards(): number
  lookAt<T>(judge: (frame: HeldFrame) => Promise<T>): Promise<T>
  send(path: string): void
}) {
  const isPaused = ref(false)
  const hint = ref('')
  /** Milliseconds that the last look took. */
  const probeTime = ref(0)
  const probe = createProbe()
  let memory = firstView
  let isProbing = false
  let timer: ReturnType<typeof setTimeout> | undefined

  const mayRun = () => options.isOn() && !isPaused.value

  function schedule(delay = memory.captured ? takenInterval : interval) {
    clearTimeout(timer)
    if (mayRun()) timer = setTimeout(autoScanProbe, delay)
  }

  function begin() {
    memory = { ...firstView }
    hint.value = holdHint
    schedule(0)
  }

  function end(text: string) {
    clearTimeout(timer)
    memory = { ...firstView }
    hint.value = text
  }

  watch(
    options.isOn,
    (isOn) => {
      isPaused.value = false
      if (!isOn) return end('')
      probe.prepare()
      begin()
    },
    { immediate: true },
  )
  onScopeDispose(() => {
    // A look that is under way would otherwise be followed by the next one, for ever.
    isPaused.value = true
    clearTimeout(timer)
    probe.close()
  })

  function togglePause() {
    isPaused.value = !isPaused.value
    if (isPaused.value) end('已暂停，点击继续')
    else begin()
  }

  async function autoScanProbe() {
    if (!mayRun()) return
    if (isProbing || !options.isCameraReady()) return schedule()
    if (options.waitingCards() >= queueLimit) {
      hint.value = '识别排队中，请稍候'
      return schedule(queueFullInterval)
    }
    isProbing = true
    await options.lookAt(judge).catch((error) => console.warn(error))
    isProbing = false
    schedule()
  }

  async function judge(frame: HeldFrame) {
    const started = Date.now()
    const before = memory
    const measures = await probe.measure(frame)
    probeTime.value = Date.now() - started
    // Paused or started anew meanwhile.
    if (memory !== before || !mayRun()) return
    const { state, isSent } = judgeView(before, measures)
    if (isSent && options.isHeld()) return
    // Remembered only once the photo exists: otherwise the next view is sent.
    if (isSent) options.send(await frame.save())
    if (memory !== before) return
    memory = state
    hint.value = state.captured ? takenHint : holdHint
  }

  return { isPaused, hint, probeTime, togglePause }
}
