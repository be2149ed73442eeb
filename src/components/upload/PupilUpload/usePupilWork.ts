import { onScopeDispose, ref, watch } from 'vue'
import type { AnswerImage } from '@/api/essays/essays'
import { isReplyLost } from '@/api/failure'
import { tellLost } from '@/api/sendOnce'
import { contentOf, doubtfulWorks } from '@/components/capture/pupils/pupilWorks'
import { draftKey } from '@/platform/drafts'
import { useLeaving } from '@/utils/page/useLeaving'
import { discardPictures, picturesOf } from '@/utils/pictures/pictureList'
import { isQuotaEnough } from '@/utils/upload/gradingQuota'

interface Options {
  /** Names the pictures. */
  draftId: string
  pupilId: string
  /** Who has not handed in; undefined where the pictures replace a work. */
  loadWaiting: () => Promise<Array<{ id: string }> | undefined>
  submit: (pictures: AnswerImage[]) => Promise<unknown>
  /** Called once the service has the work. */
  reloadOpener: () => void
}

/** The work of one pupil, which survives a closed app until the service has it. */
export function usePupilWork({ draftId, pupilId, loadWaiting, submit, reloadOpener }: Options) {
  const hasLeft = useLeaving()
  const textKey = draftKey<string>(`typedText_${draftId}`)
  /** Typed, to become a picture. */
  const typedText = ref(textKey.get())
  watch(typedText, (text) => (text ? textKey.set(text) : textKey.remove()))

  function discard() {
    discardPictures([draftId])
    textKey.remove()
  }

  const content = () => contentOf(draftId) + (typedText.value || '')
  /** What the class camera has kept, or a closed app, also stays when she only looks at it. */
  const opened = content()
  const isChanged = () => content() !== opened

  /** The service may have this work: the teacher has to leave the page to see. */
  const isDoubtful = () => doubtfulWorks.has(contentOf(draftId))
  // Whoever leaves the page drops the work. One who looks for it doesn't, nor does an expired session:
  // it is still there when the teacher comes back to this pupil.
  onScopeDispose(() => hasLeft() && !isDoubtful() && isChanged() && discard())

  const isUnsent = () =>
    !isDoubtful() && isChanged() && (picturesOf(draftId).length > 0 || Boolean(typedText.value))

  /** Its reply got lost: the service no longer waits for whoever has handed in. */
  async function hasArrived() {
    const waiting = await loadWaiting().catch(() => {
      throw tellLost('work')
    })
    return !!waiting && !waiting.some(({ id }) => String(id) === pupilId)
  }

  /** Resolves to whether the service has the work. */
  async function send(pictures: AnswerImage[]): Promise<boolean> {
    if (!isDoubtful() || !(await hasArrived())) {
      // If the count can't be loaded, the service decides.
      if (!(await isQuotaEnough(1).catch(() => true))) return false
      try {
        await submit(pictures)
      } catch (error) {
        doubtfulWorks[isReplyLost(error) ? 'add' : 'delete'](contentOf(draftId))
        throw error
      }
    }
    reloadOpener()
    discard()
    return true
  }

  return { typedText, isUnsent, send }
}
