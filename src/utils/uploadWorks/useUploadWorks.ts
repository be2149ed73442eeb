import { computed, onScopeDispose, ref, watch } from 'vue'
import type { AnswerImage, UploadWorkItem } from '@/api/essays/essays'
import type { GradingStandard } from '@/api/questions/questions'
import { askModal, toast } from '@/platform/dialogs'
import { standardKeyOf, worksKeyOf, type CardWork } from './storageKeys'
import { openWorksDraft, takeUnsentWorks, unsentWorks } from './unsentWorks'
import {
  discardWorks,
  isEmptyWork,
  newWork,
  useWorkList,
  type WorkListOptions,
} from './useWorkList'

interface Options extends WorkListOptions {
  /** The grading standard that is stored with the works; only essays have one. */
  standard?: () => GradingStandard
}

/** The works of an upload page. They are stored as a draft until they are submitted. */
export function useUploadWorks({ standard, ...options }: Options) {
  const list = useWorkList(options)
  const { works, noun } = list
  /** Where the works are stored; unknown for a moment after the page has opened. */
  const draftName = ref<string>()
  const whenOpened = openWorksDraft()
  void whenOpened.then(({ name }) => (draftName.value = name))
  onScopeDispose(() => whenOpened.then(({ release }) => release()))

  const hasContent = computed(() => works.value.length > 1 || !works.value.every(isEmptyWork))

  function saveDraft() {
    if (!draftName.value) return
    if (!hasContent.value) return removeDraft(draftName.value)
    worksKeyOf(draftName.value).set(works.value)
    saveStandard(draftName.value)
  }
  watch([works, hasContent, () => standard?.(), draftName], saveDraft, { deep: true })

  function saveStandard(name: string) {
    if (standard) standardKeyOf(name).set(standard())
  }

  let hasOffered = false
  /**
   * Offers, once on each page, to restore up to `limit` unsent works; the rest is offered again next
   * time. Returns their grading standard.
   */
  async function offerUnsent(limit?: number) {
    if (hasOffered) return
    hasOffered = true
    await whenOpened
    const offered = unsentWorks()
    if (!offered.length) return
    const answer = await askModal({
      title: '温馨提示',
      content: '检测到您有上次未提交的图片，是否继续编辑',
      danger: 'cancel',
    })
    if (answer === 'refused') discardWorks(takeUnsentWorks(offered).works)
    if (answer !== 'confirmed') return

    const taken = takeUnsentWorks(offered.slice(0, limit))
    // The same question may have been answered in another window.
    if (!taken.works.length && limit !== 0) return toast(`这些${noun}已在另一个窗口打开`)
    list.prepend(taken.works)
    saveDraft()
    const rest = unsentWorks().length
    if (rest) toast(`今日批改次数不足，其余${rest}篇已为您保留`, { duration: 3000 })
    return taken.standard
  }

  function takeFromCamera() {
    if (draftName.value) list.takeFromCamera(draftName.value)
  }

  /** Opens the camera at one of the works. */
  async function openCamera(index: number) {
    if (list.hasPendingUploads()) return
    const { name } = await whenOpened
    saveDraft()
    // A page that is still empty stores no standard, but the camera's works need one after a crash.
    saveStandard(name)
    await list.photograph(index, name)
  }

  /** Deletes the draft of the submitted works. Any that came to the page meanwhile are kept. */
  async function clearDraft(submitted: UploadWorkItem[]) {
    const { name } = await whenOpened
    // A late change, before the page closes, must not store the submitted works again.
    draftName.value = undefined
    discardWorks(submitted)
    const ids = new Set(submitted.map(({ _id }) => _id))
    const rest = works.value.filter((work) => !ids.has(work._id))
    if (rest.length) worksKeyOf(name).set(rest)
    else removeDraft(name)
  }

  /**
   * Begins with one work that has these pictures. After a reload it is among the unsent works, and
   * its grading standard is returned.
   */
  async function startWith(images: AnswerImage[]) {
    await whenOpened
    const isSame = ({ userImgAnswerList }: CardWork) =>
      userImgAnswerList.some(({ imgUrl }) => images.some((image) => image.imgUrl === imgUrl))
    const earlier = unsentWorks().find(isSame)
    const taken = earlier && takeUnsentWorks([earlier])
    works.value = taken?.works ?? [newWork(images)]
    return taken?.standard
  }

  return { ...list, offerUnsent, openCamera, takeFromCamera, clearDraft, startWith }
}

function removeDraft(name: string) {
  worksKeyOf(name).remove()
  standardKeyOf(name).remove()
}
