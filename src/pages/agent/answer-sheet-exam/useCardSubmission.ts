/*
 * Turns presses of one shutter into a submitted answer card: a press takes and previews a photo
 * until the card is complete, and the next one sends it. Photos go from a temporary file into a
 * slot, and from the slots into the request. `state` lets only one such step run at a time. The
 * files belong to this code as soon as they are taken, and it removes them when a photo isn't
 * placed, a page is emptied, the card is accepted or the scope ends.
 */
import { computed, onScopeDispose, ref } from 'vue'
import { AnswerCardError } from '@/api/answerCards/AnswerCardError'
import { previewPage, submitCard } from '@/api/answerCards/examCards'
import { failureMessage } from '@/api/failure'
import { askModal } from '@/platform/dialogs'
import { readFile, removeFile } from '@/platform/files'
import { useCardPages } from './cardPages'
import { showNotice } from './showNotice'

interface Options {
  examConfigId: string
  /** Rejects when the camera gives no photo. */
  takePhoto(): Promise<string>
  /** The class that the teacher has named, if any. */
  classId(): string
  /** `id` is empty when the service names none. */
  submitted(id: string, classId: string): void
}

/** Photographs the pages of one card after the other, and submits the whole card. */
export function useCardSubmission({ examConfigId, takePhoto, classId, submitted }: Options) {
  const card = useCardPages()
  const { slots, currentPage, isComplete, slotOf } = card
  const state = ref<'idle' | 'shooting' | 'submitting'>('idle')
  const busy = computed(() => state.value !== 'idle')

  // A preview may still come after the scope has ended. Its photo must not go into a slot then, as
  // the clean-up has already run and would leave the file behind.
  let isClosed = false
  onScopeDispose(() => {
    isClosed = true
    removePhotos()
  })

  async function captureExamPage() {
    // Stands before the `try`, as a camera that gives nothing leaves no file to remove.
    const photo = await takePhoto()
    let isTaken = false
    try {
      const preview = await previewPage(examConfigId, await readFile(photo))
      if (isClosed) return
      // Where it goes is decided only now: meanwhile pages may have been chosen or removed.
      const placed = card.placePhoto(photo, preview)
      isTaken = placed.isTaken
      showNotice(placed.notice)
    } finally {
      // Reached with `isTaken` still false when the preview failed, the scope has ended or no slot
      // took the photo.
      if (!isTaken) void removeFile(photo)
    }
  }

  async function submitExamCard() {
    // Read once, so that the class sent and the one handed to `submitted` agree even if another is
    // chosen meanwhile.
    const chosen = classId()
    const photos = slots.value.map(({ photo }) => photo)
    const id = await submitCard({
      examConfigId,
      imageUrls: await Promise.all(photos.map(readFile)),
      pageNos: slots.value.map(({ pageNo }) => pageNo),
      ...(chosen && { classId: chosen }),
    })
    showNotice('已提交后台识别批改')
    // Runs only after the service has accepted the card; a refusal throws earlier and keeps every
    // photo for another try. The files have to go before the slots are rebuilt, because they are
    // found through the slots.
    removePhotos()
    card.buildPageSlots()
    submitted(id, chosen)
  }

  async function shutterPressed() {
    if (busy.value) return
    // Kept for the whole press, since the slots may change while it waits and the message has to
    // fit what was tried.
    const isWhole = isComplete.value
    state.value = isWhole ? 'submitting' : 'shooting'
    try {
      await (isWhole ? submitExamCard() : captureExamPage())
    } catch (error) {
      console.warn(error)
      // A shot that fails after the scope has ended concerns nobody, but a failed submission is
      // still told.
      if (isClosed && !isWhole) return
      if (isWhole && showQuotaExhausted(error)) return
      showNotice(failureMessage(error, isWhole ? '提交失败，请重试' : '拍摄失败，请重新拍摄'))
    } finally {
      state.value = 'idle'
    }
  }

  function removePageShot(page: number) {
    const photo = card.emptyPage(page)
    if (photo) void removeFile(photo)
  }

  function retakeCurrentPage() {
    const page = currentPage.value
    if (!slotOf(page)?.photo) return showNotice('当前页还没有照片')
    removePageShot(page)
    showNotice(`请重新拍摄第${page}页`)
  }

  function removePhotos() {
    for (const { photo } of slots.value) if (photo) void removeFile(photo)
  }

  return { ...card, state, busy, shutterPressed, removePageShot, retakeCurrentPage }
}

/** Whether that is why the card was refused. */
function showQuotaExhausted(error: unknown): boolean {
  // Any other error gives no code, and the caller then shows its general message.
  const { code, quota } = error instanceof AnswerCardError ? error : {}
  if (code !== 'DAILY_GRADING_QUOTA_EXHAUSTED') return false
  // A missing limit is shown as 200; one of 60 gives 60, and 0 stays 0.
  const { limit } = (quota ?? {}) as { limit?: number | null }
  void askModal({
    title: '今日批改次数已用完',
    content: `今日最多可批改${limit ?? 200}篇，请明天再试`,
    confirmText: '知道了',
    showCancel: false,
  })
  return true
}
