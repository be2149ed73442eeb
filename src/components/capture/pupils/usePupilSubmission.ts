import { computed, onScopeDispose, reactive, ref, watch } from 'vue'
import { failureMessage, isReplyLost } from '@/api/failure'
import type { BatchSubmitResult } from '@/api/homework/batchSubmission'
import { askModal, hideLoading, toast } from '@/platform/dialogs'
import { areUploaded, finishUploads } from '@/utils/pictures/areUploaded'
import { canBeSent, uploadedPictures } from '@/utils/pictures/pictureList'
import {
  namesOf,
  notWaitedFor,
  refusalsOf,
  unsentPhotos,
  type PupilObstacle,
  type WaitingPupil,
} from './pupilWorks'
import { useWaitingPupils, type WaitingOptions } from './useWaitingPupils'

interface Options extends Omit<WaitingOptions, 'isUnderWay'> {
  /** Resolves when every photo taken so far is in its list. */
  photosTaken: () => Promise<unknown>
  /** Whether today's quota covers so many works; if not, it says so. */
  isQuotaEnough: (works: number) => Promise<boolean>
  /** The service has taken works. The page may have closed meanwhile. */
  reloadOpener: () => void
  /** Nobody is left. */
  leave: () => void
}

/** Submits the waiting pupils, one or all who are ready. Each has at most one request at a time. */
export function usePupilSubmission(options: Options) {
  const { photosTaken, isQuotaEnough, notify, reloadOpener } = options
  /** The ids of pupils whose work is being submitted: it takes no more photos. */
  const sending = reactive(new Set<string>())
  /**
   * The pupils, by their ids, whose work may have arrived, because the reply got lost. It counts as
   * submitted once the service no longer waits for them.
   */
  const doubtful = new Map<string, WaitingPupil>()
  const isUnderWay = ({ id }: WaitingPupil) => sending.has(id) || doubtful.has(id)
  const waiting = useWaitingPupils({ ...options, isUnderWay })
  const { works, pupils, isListed, current, order, picturesOf } = waiting
  const isSendingAll = ref(false)

  const isReady = (pupil: WaitingPupil) =>
    canBeSent(picturesOf(pupil).pictures) && !sending.has(pupil.id)
  const ready = computed(() => pupils.value.filter(isReady))
  /** Whose photos would be lost. */
  const photographed = computed(() =>
    pupils.value.filter((pupil) => picturesOf(pupil).pictures.length && !sending.has(pupil.id)),
  )
  const toWork = (pupil: WaitingPupil) => ({
    pupil,
    pictures: uploadedPictures(picturesOf(pupil).pictures),
  })

  const obstacles = new Map<string, PupilObstacle>()
  watch(
    () => current.value?.id,
    async () => {
      const pupil = current.value
      if (!pupil) return
      const getObstacle = works.value?.getObstacle
      // If it can't be loaded, the service decides.
      const obstacle = await getObstacle?.(pupil).catch(() => obstacles.get(pupil.id))
      if (!obstacle) return void obstacles.delete(pupil.id)
      obstacles.set(pupil.id, obstacle)
      if (current.value?.id === pupil.id) notify(obstacle.notice)
    },
  )

  /** Runs `action` while the pupils take no more photos. */
  async function whileSending(
    sent: WaitingPupil[],
    failed: string,
    action: () => Promise<unknown>,
  ) {
    for (const { id } of sent) sending.add(id)
    try {
      await action()
    } catch (error) {
      const unsent = isReplyLost(error) ? [] : await dropHandedIn(sent)
      notify([failureMessage(error, failed), ...unsent].join('，'))
    } finally {
      for (const { id } of sent) sending.delete(id)
    }
  }

  /**
   * Whoever has handed in elsewhere would be refused each time: they leave the strip, and the camera
   * goes on with the next one. Resolves to what to tell beside the refusal.
   */
  async function dropHandedIn(refused: WaitingPupil[]) {
    const strip = pupils.value
    await waiting.load()
    const gone = refused.filter((pupil) => !isListed(pupil))
    if (current.value && !isListed(current.value)) waiting.goOn(strip)
    return gone.length ? [unsentPhotos(gone)] : []
  }

  async function submitCurrent() {
    const pupil = current.value
    if (!pupil) return toast('请先选择学生')
    if (sending.has(pupil.id)) return
    await whileSending([pupil], '提交失败，请稍后重试', async () => {
      await photosTaken()
      const list = picturesOf(pupil)
      if (!list.pictures.length) return toast(works.value!.missing)
      if (!areUploaded([list])) return
      const isDoubtful = doubtful.has(pupil.id)
      const hasHandedIn = await settleDoubts()
      if (hasHandedIn(pupil)) {
        if (isDoubtful) return notify('提交成功')
        return notify([notWaitedFor, ...(await dropHandedIn([pupil]))].join('，'))
      }
      if (!(await isQuotaEnough(1))) return
      const obstacle = obstacles.get(pupil.id)
      if (obstacle) return toast(obstacle.refusal)
      await works.value!.submit(toWork(pupil)).catch((error) => recoverReply([pupil], error))
      finish([pupil])
      notify('提交成功')
    })
  }

  /** Asks the service for whom it still waits. The result tells who has handed in. */
  async function findHandedIn() {
    const listed = await works.value!.getPupils({ studentName: '', sortType: order.value })
    return ({ id }: WaitingPupil) => !listed.some((pupil) => pupil.id === id)
  }

  /** What the lost reply would have said; throws the error if nothing is known to have arrived. */
  async function recoverReply(sent: WaitingPupil[], error: unknown): Promise<BatchSubmitResult[]> {
    if (!isReplyLost(error)) throw error
    for (const pupil of sent) doubtful.set(pupil.id, pupil)
    const hasArrived = await findHandedIn().catch(() => undefined)
    if (!hasArrived) throw error
    for (const { id } of sent) doubtful.delete(id)
    if (!sent.some(hasArrived)) throw error
    return sent.map((pupil) => ({ success: hasArrived(pupil) }))
  }

  /**
   * Before anything is sent: the service would add its pages to those that a pupil has handed in
   * elsewhere, or that have arrived although the reply got lost. Resolves to what tells them.
   */
  async function settleDoubts() {
    const hasHandedIn = await findHandedIn()
    const arrived = [...doubtful.values()].filter(hasHandedIn)
    doubtful.clear()
    if (arrived.length) {
      finish(arrived)
      notify(`已提交 ${arrived.length} 名学生`)
    }
    return hasHandedIn
  }

  const failedAll = '一键提交失败，请稍后重试'
  let isConfirming = false
  // Whoever goes back meanwhile must not take the cover along.
  onScopeDispose(() => isConfirming && hideLoading())

  async function submitAll() {
    if (isConfirming) return
    isConfirming = true
    try {
      await photosTaken()
      await finishUploads(photographed.value.map(picturesOf))
      if (!ready.value.length) return notify('暂无可提交的学生（需已上传图片且全部上传成功）')
      const hasHandedIn = await settleDoubts()
      const elsewhere = ready.value.filter(hasHandedIn)
      if (elsewhere.length) await dropHandedIn(elsewhere)
      const chosen = ready.value.filter((pupil) => !hasHandedIn(pupil))
      if (!chosen.length) return
      if (!(await isQuotaEnough(chosen.length))) return
      const failed = photographed.value.filter((pupil) => !isReady(pupil))
      const content = [
        `将提交 ${chosen.length} 名学生的作业，确定继续吗？`,
        namesOf(chosen),
        ...(failed.length ? [`${namesOf(failed)}的照片没有上传成功，这次不提交`] : []),
      ].join('\n')
      if ((await askModal({ title: '一键提交', content })) !== 'confirmed') return
      isSendingAll.value = true
      await whileSending(chosen, failedAll, () => sendAll(chosen))
    } catch (error) {
      notify(failureMessage(error, failedAll))
    } finally {
      isConfirming = isSendingAll.value = false
    }
  }

  async function sendAll(chosen: WaitingPupil[]) {
    const results = await works
      .value!.submitAll(chosen.map(toWork))
      .catch((error) => recoverReply(chosen, error))
    const refusals = refusalsOf(results, chosen.length)
    const taken = chosen.filter((_, place) => refusals[place] === undefined)
    // In place of the current one, the first who is left follows.
    if (taken.length) finish(taken, 0)
    const failed = chosen.flatMap((pupil, place) =>
      refusals[place] === undefined ? [] : `${waiting.nameOf(pupil)}：${refusals[place]}`,
    )
    if (!failed.length) return notify(`已提交 ${taken.length} 名学生`)
    const unsent = await dropHandedIn(chosen.filter((pupil) => !taken.includes(pupil)))
    await askModal({
      title: taken.length ? `已提交 ${taken.length} 人，失败 ${failed.length} 人` : '提交失败',
      content: [...failed, ...unsent].join('\n'),
      confirmText: '知道了',
      showCancel: false,
    })
  }

  let leaving: ReturnType<typeof setTimeout> | undefined
  // Whoever goes back first must not leave the opener too.
  onScopeDispose(() => clearTimeout(leaving))

  function finish(taken: WaitingPupil[], from?: number) {
    waiting.remove(taken, from)
    reloadOpener()
    if (!pupils.value.length) leaving = setTimeout(options.leave, 1000)
  }

  return { waiting, sending, isSendingAll, ready, photographed, submitCurrent, submitAll }
}
