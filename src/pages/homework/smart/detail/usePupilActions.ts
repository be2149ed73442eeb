/*
 * Decides by a pupil's status where a tap leads and what a long press offers. Pages opened from
 * here report back to the shared list, so the cells change while the class page lies beneath.
 */
import type { PupilList } from '@/components/classOverview/usePupilList'
import { isBeingGraded } from '@/components/classOverview/workLook'
import { deleteSubmission } from '@/components/smartGrading/deleteSubmission'
import { chooseAction, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'
import { scoreOf, isExcellentEligible, type SmartPupil } from './smartPupils'
import { useRegrading } from './useRegrading'

/** What a tap and a long press on a pupil do. */
export function usePupilActions(list: PupilList<SmartPupil>) {
  const { run } = useBusy()
  const { regrade } = useRegrading(list)

  // The order counts, as the first match wins: work in progress only gives a message, a missing
  // work is uploaded for the student, and a failed one is uploaded again under its answer id. A
  // status that matches none does nothing.
  function openPupil({ id, name, answerId, status }: SmartPupil) {
    if (isBeingGraded({ status })) return toast('正在批改中')
    if (status === 'UnSubmit')
      return openUpload(`homeworkId=${list.homeworkId}&studentId=${id}`, name)
    if (status === 'CorrectFailed') return openUpload(`answerId=${answerId}`, name)
    if (isExcellentEligible({ status })) return openResult(answerId!)
  }

  const openUpload = (work: string, name?: string | null) =>
    openPage(
      `/pages/homework/smart/upload/index?${work}&studentName=${encodeURIComponent(name ?? '')}`,
      { on: list.onWorks },
    )

  // A score that is changed there goes straight into the list's cell; an empty one becomes null,
  // not 0.
  const openResult = (opened: string) =>
    openPage(
      `/pages/homework/smart/correctResult/index?homeworkId=${list.homeworkId}&answerId=${opened}`,
      {
        on: { updateScore: ({ answerId, score }) => list.showScore(answerId, scoreOf(score)) },
      },
    )

  function pressPupil(pupil: SmartPupil) {
    // There is nothing yet to regrade or delete for these two.
    if (['UnSubmit', 'Uploaded'].includes(pupil.status)) return
    return chooseAction({
      // Regrading takes a list, so a single pupil goes the same way as a selection.
      重批: () => regrade([pupil]),
      删除: {
        danger: true,
        run: () => run(() => deleteSubmission(list, pupil), '删除失败，请稍后重试'),
      },
    })
  }

  return { openPupil, pressPupil }
}
