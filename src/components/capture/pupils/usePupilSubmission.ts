import { computed, onScopeDispose, reactive, ref, watch } from 'vue'
import { failureMessage, isReplyLost } from '@/api/failure'
import { askModal, hideLoading, toast } from '@/platform/dialogs'
import { areUploaded, finishUploads } from '@/utils/pictures/areUploaded'
import { canBeSent, uploadedPictures } from '@/utils/pictures/pictureList'
import {
  contentOf,
  doubtfulWorks,
  pupilListId,
  refusalsOf,
  type PupilObstacle,
  type WaitingPupil,
} from './pupilWorks'
import { useWaitingPupils, type WaitingOptions } from './useWaitingPupils'

interface Options extends WaitingOptions {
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
  const waiting = useWaitingPupils(options)
  const { works, pupils, current, order, picturesOf } = waiting
  /** The ids of pupils whose work is being submitted: it takes no more photos. */
  const sending = reactive(new Set<string>())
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

  const workOf = ({ id }: WaitingPupil) => contentOf(pupilListId(options.homeworkId, id))

  /**
   * Looks before another try: whoever the service no longer waits for has handed in. Resolves to the
   * others.
   */
  async function withoutArrived(chosen: WaitingPupil[]) {
    const doubts = chosen.filter((pupil) => doubtfulWorks.has(workOf(pupil)))
    if (!doubts.length) return chosen
    const missing = await works.value!.getPupils({ studentName: '', sortType: order.value })
    for (const pupil of doubts) doubtfulWorks.delete(workOf(pupil))
    const arrived = doubts.filter(({ id }) => !missing.some((pupil) => pupil.id === id))
    if (arrived.length) {
      finish(arrived)
      notify(`已提交 ${arrived.length} 名学生`)
    }
    return chosen.filter((pupil) => !arrived.includes(pupil))
  }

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
      if (isReplyLost(error)) for (const pupil of sent) doubtfulWorks.add(workOf(pupil))
      notify(failureMessage(error, failed))
    } finally {
      for (const { id } of sent) sending.delete(id)
    }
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
      if (!(await withoutArrived([pupil])).length) return
      if (!(await isQuotaEnough(1))) return
      const obstacle = obstacles.get(pupil.id)
      if (obstacle) return toast(obstacle.refusal)
      await works.value!.submit(toWork(pupil))
      finish([pupil])
      notify('提交成功')
    })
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
      const chosen = await withoutArrived(ready.value)
      if (!chosen.length || !(await isQuotaEnough(chosen.length))) return
      const content = `将提交 ${chosen.length} 名学生的作业，确定继续吗？`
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
    const refusals = refusalsOf(await works.value!.submitAll(chosen.map(toWork)), chosen.length)
    const taken = chosen.filter((_, place) => refusals[place] === undefined)
    // In place of the current one, the first who is left follows.
    if (taken.length) finish(taken, 0)
    const failed = chosen.flatMap((pupil, place) =>
      refusals[place] === undefined ? [] : `${waiting.nameOf(pupil)}：${refusals[place]}`,
    )
    if (!failed.length) return notify(`已提交 ${taken.length} 名学生`)
    await askModal({
      title: taken.length ? `已提交 ${taken.length} 人，失败 ${failed.length} 人` : '提交失败',
      content: failed.join('\n'),
      confirmText: '知道了',
      showCancel: false,
    })
  }

  let leaving: ReturnType<typeof setTimeout> | undefined
  // Whoever goes back first must not leave the opener too.
  onScopeDispose(() => clearTimeout(leaving))

  function finish(taken: WaitingPupil[], position?: number) {
    waiting.remove(taken, position)
    reloadOpener()
    if (!pupils.value.length) leaving = setTimeout(options.leave, 1000)
  }

  return { waiting, sending, isSendingAll, ready, photographed, submitCurrent, submitAll }
}
