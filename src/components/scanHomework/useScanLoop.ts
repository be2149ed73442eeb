import { onScopeDispose, reactive, ref } from 'vue'
import { failureMessage } from '@/api/failure'
import { appEvents } from '@/platform/appEvents'
import { CameraError } from '@/platform/camera/codes/CameraError'
import { useMomentary } from '@/utils/page/useMomentary'
import { readPupilCode } from './pupilCode'
import type { ScanClass, ScanPupil } from './useScanClass'

/** Reads one code at each opening; undefined when it is cancelled. */
interface Scanner {
  scan(): Promise<string | undefined>
  cancel(): void
}

/** Until the next scan: a little longer than the last pupil's banner is shown. */
const pause = 1820

/**
 * Registers pupils by their codes, one after another. Whatever isn't registered ends the loop, until
 * the teacher starts it again.
 */
export function useScanLoop(scanClass: ScanClass, scanner: () => Scanner) {
  const isScanning = ref(false)
  /** A pupil is being registered. */
  const isTaking = ref(false)
  /** That, or the next scan is about to begin. */
  const isBetweenScans = ref(false)
  const isContinuous = ref(true)
  /** Why the camera can't be used. */
  const cameraError = ref('')
  const banner = useMomentary<ScanPupil>(1600)
  const message = useMomentary<string>(2200)

  let lastId = ''
  let isClosed = false
  let nextScan: ReturnType<typeof setTimeout> | undefined

  function start() {
    if (!isScanning.value) lastId = ''
    return scan()
  }

  async function scan() {
    if (isScanning.value || isTaking.value) return
    clearTimeout(nextScan)
    isBetweenScans.value = false
    cameraError.value = ''
    const code = await readCode()
    if (code === undefined || isClosed) return

    isTaking.value = isBetweenScans.value = true
    const isRegistered = await take(code)
    isTaking.value = false
    const continues = isRegistered && isContinuous.value && scanClass.shown.missing > 0
    if (continues && !isClosed) nextScan = setTimeout(scan, pause)
    else isBetweenScans.value = false
  }

  async function readCode(): Promise<string | undefined> {
    isScanning.value = true
    try {
      return await scanner().scan()
    } catch (error) {
      if (error instanceof CameraError) cameraError.value = error.message
      else console.warn(error)
      message.show(cameraError.value || '扫码失败，请重试')
      return undefined
    } finally {
      isScanning.value = false
    }
  }

  /** Resolves to whether a pupil has been registered. */
  async function take(code: string): Promise<boolean> {
    const id = readPupilCode(code)
    if (!id) return refuse('未识别到有效学生二维码')
    // The code of the pupil before is still in view.
    if (id === lastId) return false
    const pupil = await scanClass.findPupil(id)
    lastId = pupil ? id : ''
    if (!pupil) return refuse('未找到该学生，请确认二维码属于当前班级')
    if (scanClass.isRegistered(id)) return refuse(`${pupil.name} 已登记，无需重复扫码`)
    try {
      await scanClass.register(pupil)
      // The list beneath has loaded without this pupil.
      if (isClosed) appEvents.emit('listsOutdated')
      banner.show(pupil)
      return true
    } catch (error) {
      console.warn(error)
      lastId = ''
      return refuse(failureMessage(error, '登记失败，请重试'))
    }
  }

  function refuse(reason: string): false {
    message.show(reason)
    return false
  }

  function setContinuous(isOn: boolean) {
    isContinuous.value = isOn
    if (isOn) return
    clearTimeout(nextScan)
    isBetweenScans.value = isTaking.value
  }

  onScopeDispose(() => {
    isClosed = true
    clearTimeout(nextScan)
  })

  return reactive({
    isScanning,
    isTaking,
    isBetweenScans,
    isContinuous,
    setContinuous,
    cameraError,
    banner: banner.current,
    message: message.current,
    start,
    cancel: () => scanner().cancel(),
  })
}
