import { ref, shallowRef } from 'vue'
import { getWordQuestionItem } from '@/api/words/wordQuestions'
import type { LinkedQuestion } from '@/components/words/publishing/linkedQuestion'

/** The question that sheets are graded against; `load` begins with the one that has this id. */
export function useLinkedQuestion(id: string) {
  const question = ref<LinkedQuestion>()
  /** Set while the question is being loaded. */
  const loading = shallowRef<Promise<void>>()
  const failed = ref(false)

  async function fetchQuestion() {
    const found = await getWordQuestionItem(id)
    if (!found.id) throw new Error('The reply has no question')
    question.value = found
  }

  async function load() {
    failed.value = false
    loading.value = fetchQuestion()
    await loading.value.catch(() => (failed.value = true))
    loading.value = undefined
  }

  /**
   * Empty for the default standard. Waits for a question that is still loading, and rejects if that
   * fails: the sheets would be graded without it.
   */
  async function findQuestionId() {
    await loading.value
    return question.value?.id ?? ''
  }

  return { question, loading, failed, load, findQuestionId }
}
