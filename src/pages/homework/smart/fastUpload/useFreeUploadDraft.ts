import { computed, onScopeDispose, ref, watch, type Ref } from 'vue'
import { discardAttachments } from '@/components/attachments/drafts'
import { ownSubject } from '@/components/homework/ownSubject'
import { askModal } from '@/platform/dialogs'
import { draftKey } from '@/platform/drafts'
import { onPageShow } from '@/platform/pages'
import { storedNames } from '@/platform/storage'
import { useUserStore } from '@/stores/modules/user'
import { cameraId, movePictures } from '@/utils/pictures/pictureList'
import {
  cameraWorksKeyOf,
  pageNameOf,
  worksKeyOf,
  type CardWork,
} from '@/utils/uploadWorks/storageKeys'
import { joinById, openFreeName } from '@/utils/uploadWorks/unsentWorks'
import { discardWorks, type WorkList } from '@/utils/uploadWorks/useWorkList'
import {
  hasDraft,
  isWorthKeeping,
  newForm,
  restoredForm,
  type FreeUploadDraft,
} from './freeUploadDraft'

/** The camera gets the works under this name. A second open page adds an ending to both names. */
const worksName = 'smartHomeworkFastUploadImgList'
const draftName = 'smartHomeworkFastUploadDraft'
const draftKeyOf = (name: string) =>
  draftKey<Partial<FreeUploadDraft>>(name.replace(worksName, draftName))

/**
 * The form of the page, which is stored with the works at every change until they are sent. What a
 * closed page has left is offered first.
 */
export function useFreeUploadDraft(list: WorkList, isForClasses: Ref<boolean>) {
  const user = useUserStore()
  const fresh = newForm('语文', Date.now())
  const form = ref({ ...fresh })
  void ownSubject().then(nameSubject)

  /** The subjects may load late: what was typed, restored or chosen meanwhile stays. */
  function nameSubject(subject: string) {
    const { currentSubject, taskTitle, uploadAnswerConfig } = form.value
    const named = newForm(subject, Date.now())
    if (taskTitle === fresh.taskTitle) form.value.taskTitle = named.taskTitle
    if (currentSubject === fresh.currentSubject && !uploadAnswerConfig.questionVO?.subject) {
      form.value.currentSubject = subject
    }
  }

  /** Where the draft is stored; unknown until the teacher has decided about an earlier one. */
  const name = ref<string>()
  const whenOpened = openFreeName(namesWithDraft(), worksName)
  void whenOpened.then(offerDraft)
  onScopeDispose(() => whenOpened.then(({ release }) => release()))

  async function offerDraft(opened: { name: string }) {
    const stored = takeOver(opened.name)
    const answer = hasDraft(stored) ? await askToUse() : 'refused'
    if (answer === 'refused') removeDraft(opened.name, stored.zwQuesList)
    // Also when the question was dismissed: the next change would replace the stored draft.
    else restoreDraft(stored)
    name.value = opened.name
  }

  function restoreDraft({ zwQuesList, ...stored }: Partial<FreeUploadDraft>) {
    if (zwQuesList?.length) list.prepend(zwQuesList)
    form.value = restoredForm(form.value, stored)
  }

  const isKept = computed(() =>
    isWorthKeeping({ ...form.value, zwQuesList: list.works.value }, isForClasses.value),
  )

  let isSent = false
  function saveDraft() {
    // After signing out the page may still be open for a moment.
    if (!name.value || isSent || !user.userInfo) return
    const key = draftKeyOf(name.value)
    if (isKept.value) key.set({ ...form.value, zwQuesList: list.works.value })
    else if (!isForClasses.value) key.remove()
  }
  watch([list.works, form, isKept, name], saveDraft, { deep: true })

  /** Call it once the service has the works. */
  function clearDraft() {
    isSent = true
    removeDraft(name.value!, list.works.value)
  }

  async function openContinuousCamera(index: number) {
    if (!name.value || list.hasPendingUploads()) return
    worksKeyOf(name.value).set(list.works.value)
    await list.photograph(index, name.value)
  }
  onPageShow(() => name.value && list.takeFromCamera(name.value))

  return { form, name, clearDraft, openContinuousCamera }
}

const askToUse = () =>
  askModal({
    title: '发现未提交作业',
    content: '是否使用上次未提交的作业和参考答案？',
    confirmText: '使用',
    cancelText: '清空',
    danger: 'cancel',
  })

/** The names under which a closed page or its camera has left something. */
const namesWithDraft = () =>
  [draftName, worksName]
    .flatMap(storedNames)
    .map((name) => pageNameOf(name.replace(draftName, worksName)))
    .filter((name) => cameraWorksKeyOf(name).get() || hasDraft(draftKeyOf(name).get() ?? {}))

/** The stored draft, together with the works of a camera that outlived its page. */
function takeOver(name: string): Partial<FreeUploadDraft> {
  const key = draftKeyOf(name)
  const cameraKey = cameraWorksKeyOf(name)
  const stored = key.get() ?? {}
  const fromCamera = cameraKey.get() ?? []
  if (!fromCamera.length) return stored
  // The camera's copy of a work comes first, because it is newer.
  const joined = { ...stored, zwQuesList: joinById([...fromCamera, ...(stored.zwQuesList ?? [])]) }
  if (!key.set(joined)) return stored
  for (const { _id } of fromCamera) movePictures(cameraId(_id), _id)
  cameraKey.remove()
  return joined
}

function removeDraft(name: string, works: CardWork[] = []) {
  discardWorks(works)
  discardAttachments(name)
  draftKeyOf(name).remove()
  worksKeyOf(name).remove()
}
