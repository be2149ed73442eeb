/*
 * Decides by a pupil's status what a tap and a long press lead to. A tap opens the result or the
 * upload, or says why not; a long press offers regrading and deleting. Slow work goes through
 * `run` with a text for failures, and `hasLeft` is asked after a wait, before anything further is
 * opened or asked.
 */
import type { Ref } from 'vue'
import { deleteEssay } from '@/api/essays/essays'
import { failureCode } from '@/api/failure'
import { regradeHomeworkEssay } from '@/api/homework/essayReview'
import { hasFirstDraft } from '@/api/homework/secondDrafts'
import { deleteWork } from '@/components/classOverview/deleteWork'
import type { OverviewPupil, PupilList } from '@/components/classOverview/usePupilList'
import { isGraded } from '@/components/records/recordState'
import { chooseAction, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'
import { canRegradeOne, confirmRegrading } from '@/utils/upload/gradingQuota'

/**
 * The one failure code that `regrade` answers itself; others are thrown on to `run`.
 */
const refusedToCoTeacher = 2002

interface Homework {
  list: PupilList
  isSecondDraft: Readonly<Ref<boolean>>
  language: () => string
}

/** What a tap and a long press on a pupil do. */
export function usePupilActions({ list, isSecondDraft, language }: Homework) {
  const { run, hasLeft } = useBusy()

  function openPupil(pupil: OverviewPupil) {
    if (pupil.status === 'Uploaded') return toast('正在批改中')
    if (pupil.status === 'CorrectFailed') return toast('批改失败，长按可重批')
    return run(async () => {
      // Read once before any waiting, because the list can change to the other draft meanwhile.
      const homeworkId = list.homeworkId
      if (isGraded(pupil)) {
        await openPage(`/pages/zw/index?id=${pupil.answerId}&homeworkId=${homeworkId}`)
      }
      if (isSecondDraft.value && (await hasFirstDraft(homeworkId, pupil.id)) !== true) {
        return toast('请先提交原稿')
      }
      if (pupil.status === 'UnSubmit' && !hasLeft()) await openUpload(homeworkId, pupil)
    }, '打开失败，请稍后重试')
  }

  function openUpload(homeworkId: string, { id, name }: OverviewPupil) {
    // Encoded, as a name with `&` would break the query; a missing name becomes empty.
    const pupil = `studentId=${id}&studentName=${encodeURIComponent(name ?? '')}`
    return openPage(
      `/pages/homework/upload/index?homeworkId=${homeworkId}&${pupil}&zwType=${language()}`,
      { on: list.onWorks },
    )
  }

  function pressPupil(pupil: OverviewPupil) {
    // Pupils without an essay, or with one still being graded, get no menu.
    if (!isGraded(pupil) && pupil.status !== 'CorrectFailed') return
    return chooseAction({
      重批: () => run(() => regrade(pupil), '重批失败，请稍后重试'),
      删除: {
        danger: true,
        run: () => run(() => deleteWork(list, pupil, deleteEssay), '删除失败，请稍后重试'),
      },
    })
  }

  async function regrade({ answerId, name }: OverviewPupil) {
    // The quota comes before the question, so nobody confirms a regrade that cannot be made.
    if (!(await canRegradeOne()) || hasLeft()) return
    if (!(await confirmRegrading(`${name ?? ''}的作业`))) return
    try {
      // `pressPupil` lets through only graded or failed essays, so there is an `answerId`.
      await regradeHomeworkEssay(answerId!)
    } catch (error) {
      if (failureCode(error) !== refusedToCoTeacher) throw error
      return toast('协同教师无法删除')
    }
    // Not awaited: the toast need not wait for the new list.
    void list.load()
    toast('已重新批改')
  }

  return { openPupil, pressPupil }
}
