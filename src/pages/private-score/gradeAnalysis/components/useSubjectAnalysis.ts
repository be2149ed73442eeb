import { ref, shallowRef } from 'vue'
import {
  getSubjectAnalysis,
  type AnalysisSubject,
  type SubjectAnalysis,
} from '@/api/scores/analysis'
import { trackLatest } from '@/utils/page/trackLatest'

/**
 * The analysis of the chosen subject. The last one stays until the next has arrived, but not after a
 * failure: it would stand under the name of another subject, or beside new standards.
 */
export function useSubjectAnalysis(sheetId: string) {
  const subject = ref<AnalysisSubject>()
  const analysis = shallowRef<SubjectAnalysis>()
  const isLoading = ref(false)
  const failed = ref(false)
  const newRequest = trackLatest()

  async function load() {
    const wanted = subject.value
    if (!wanted) return
    const isLatest = newRequest()
    isLoading.value = true
    failed.value = false
    try {
      const loaded = await getSubjectAnalysis(sheetId, wanted.id)
      if (!isLatest()) return
      analysis.value = loaded
      wanted.subject = loaded.subject || wanted.subject
    } catch (error) {
      if (!isLatest()) return
      console.warn(error)
      analysis.value = undefined
      failed.value = true
    }
    isLoading.value = false
  }

  function choose(chosen: AnalysisSubject | undefined) {
    if (chosen === subject.value) return
    subject.value = chosen
    void load()
  }

  return { subject, analysis, isLoading, failed, load, choose }
}
