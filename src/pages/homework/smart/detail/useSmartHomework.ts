/*
 * Supplies the class page with its homework and the list of pupils. For a published homework the
 * list loads at once, and the record when the page calls `loadHomework`; for a preview the record
 * comes from storage or from the opener, and no pupils are requested. While a reference answer is
 * being analysed, its status is polled, and the pupils are loaded again afterwards.
 */
import { onScopeDispose, ref } from 'vue'
import { getAnalysisStatus } from '@/api/homework/tasks'
import { getSmartHomework, type SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import { getSmartSubmitInfo, type SubmitStatus } from '@/api/smartGrading/smartSubmissions'
import { getSmartWorkStatus } from '@/api/smartGrading/smartWorks'
import { countsMessage } from '@/components/classOverview/opener'
import { usePupilList, type GradingState } from '@/components/classOverview/usePupilList'
import { teacherPreviewKey } from '@/components/smartGrading/teacherPreview'
import { decodeQueryValue, usePage } from '@/platform/pages'
import { usePollingWhile } from '@/utils/page/usePollingWhile'
import { previewedHomework } from './previewedHomework'
import { pupilTabs, scoreOf, toSmartPupil, type SmartPupil } from './smartPupils'

/** A homework with its pupils; or a preview of one that isn't published yet, and has none. */
export function useSmartHomework() {
  const { query, opener } = usePage<'pages/homework/smart/detail/index'>()
  const isPreview = query.previewMode === 'teacher'
  // Empty for a preview, which keeps the pupils from being requested below.
  const homeworkId = isPreview ? '' : decodeQueryValue(query.homeworkId)

  const homework = ref<SmartGradingHomework>()

  async function loadHomework(): Promise<SmartGradingHomework> {
    // What the opener has sent meanwhile goes before the stored data.
    if (isPreview) return homework.value ?? previewedHomework(teacherPreviewKey.get()!)
    // Set here, because the opener is told its new name even if the page has been left by now.
    return (homework.value = await getSmartHomework(homeworkId))
  }

  const list = usePupilList<SmartPupil>({
    homeworkId,
    tabs: pupilTabs,
    // Turns the service's entries into pupils and passes its counts on unchanged.
    async load(id, { studentName, type }) {
      const status: SubmitStatus = type
      const { pupils, ...counts } = await getSmartSubmitInfo(id, { studentName, status })
      return { students: pupils.map(toSmartPupil), ...counts }
    },
    // Gives a missing score as null, in the same way as the list does, so a polled cell looks like
    // a loaded one.
    async getStatus(answerId) {
      const { status, userScore } = await getSmartWorkStatus(answerId)
      return { status: status as GradingState['status'], userScore: scoreOf(userScore) }
    },
    retriesStatus: true,
    searchesWhileTyping: false,
    report(_, counts) {
      const message = countsMessage({ ...homework.value, homeworkId }, counts)
      // The homework's own total goes first; the one in the message serves while the homework
      // hasn't loaded or has none.
      const totalNum = homework.value?.totalNum ?? message.totalNum
      opener.emit('updateHomeworkItem', { ...message, totalNum })
    },
  })

  if (homeworkId) void list.load()

  if (isPreview) {
    // Data from the opener replaces the record even after the page has shown the stored one.
    opener.on('initTeacherPreviewData', (preview) => (homework.value = previewedHomework(preview)))
    // The stored preview lasts as long as the page and mustn't turn up in a later one.
    onScopeDispose(() => teacherPreviewKey.remove())
  }

  // A new record starts the polling anew.
  usePollingWhile(
    () =>
      homework.value?.analysisStatus === 'Analysis' && homework.value.questionId && homework.value,
    () => getAnalysisStatus(homework.value!.questionId!),
    (status) => {
      // False keeps the polling going. Any other status, a failure included, is written to the
      // record and ends it.
      if (status === 'Analysis') return false
      homework.value!.analysisStatus = status
      // Some works had to wait for it.
      void list.load()
      return true
    },
  )

  return { isPreview, homework, loadHomework, list }
}
