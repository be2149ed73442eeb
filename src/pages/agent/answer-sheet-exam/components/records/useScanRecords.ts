import { computed, ref, shallowRef } from 'vue'
import { listScanResults, type ExamScanRecord } from '@/api/answerCards/examCards'
import { onPageShow } from '@/platform/pages'
import { usePolling } from '@/utils/page/usePolling'
import { showNotice } from '@/pages/agent/answer-sheet-exam/showNotice'
import type { Exam } from '@/pages/agent/answer-sheet-exam/useExam'
import {
  collectCrossClassNotices,
  countScanned,
  doubledRecords,
  filterRecordsByClass,
  isRecordInProgress,
} from './scanRecords'

/** The submitted cards of an exam, followed while the teacher looks at them. */
export function useScanRecords(examConfigId: string, exam: Exam) {
  const records = shallowRef<ExamScanRecord[]>([])
  /** There is nothing to show yet, because the cards could not be loaded. */
  const hasFailed = ref(false)
  const detailsOpen = ref(false)
  /** The class that was chosen when a card was submitted, by the submission's id. */
  const pendingClassChecks = new Map<string, string>()

  const shown = computed(() =>
    filterRecordsByClass(records.value, exam.chosenClassId.value, exam.roster.value),
  )
  const scannedCount = computed(() => countScanned(shown.value))
  const doubled = computed(() => doubledRecords(records.value))

  let requests = 0
  let latest = 0

  async function loadScanRecords() {
    void exam.loadClassRosters()
    const request = (requests += 1)
    try {
      const loaded = await listScanResults(examConfigId)
      // An earlier list may arrive after a later one.
      if (request < latest) return
      latest = request
      records.value = loaded
      hasFailed.value = false
      const notices = collectCrossClassNotices(loaded, pendingClassChecks, exam.classLabel)
      if (notices.length) showNotice(notices.join('；'))
    } catch (error) {
      console.warn('[AnswerSheetExam] 扫描记录加载失败', error)
      hasFailed.value = latest === 0
    }
  }

  const { start: startRecordPolling } = usePolling(
    async () => {
      const isWatched = detailsOpen.value || pendingClassChecks.size > 0
      if (isWatched && records.value.some(isRecordInProgress)) await loadScanRecords()
    },
    () => false,
    3500,
  )

  function openDetails() {
    detailsOpen.value = true
    exam.reloadClassRosters()
    void loadScanRecords()
  }
  // The teacher may have changed a card on its report.
  onPageShow(() => detailsOpen.value && void loadScanRecords())

  return {
    records,
    shown,
    scannedCount,
    doubled,
    hasFailed,
    detailsOpen,
    openDetails,
    pendingClassChecks,
    loadScanRecords,
    startRecordPolling,
  }
}

export type ScanRecords = ReturnType<typeof useScanRecords>
