import { getScanResults } from '@/api/answerCards/answerSheets'
import { requireList } from '@/utils/lists/listReplies'

/** What the service has of an exam's pupils. */
export async function loadStoredScans(examId: string) {
  const { code, data } = await getScanResults(examId)
  if (code !== 200) throw new Error('The results were not loaded')
  return requireList(data)
}
