import { getAnalysisStatus, type SmartHomeworkInfo } from '@/api/homework/tasks'
import { usePolling } from '@/utils/page/usePolling'

export const isAnalysed = (status?: string) => status !== 'Analysis'

/** Polls until the service has analysed the homework's reference answer, if it has one. */
export function pollAnalysis(homework: () => SmartHomeworkInfo) {
  const { start } = usePolling(
    () => getAnalysisStatus(homework().questionId!),
    (status) => {
      homework().analysisStatus = status
      return isAnalysed(status)
    },
  )
  if (homework().questionId) start()
}
