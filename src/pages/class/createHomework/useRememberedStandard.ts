import { ref, watch } from 'vue'
import { isNothingFound } from '@/api/failure'
import { getQuestion, type EssayLanguage, type GradingStandard } from '@/api/questions/questions'
import { StandardType } from '@/api/questions/standardType'
import { generalStandard } from '@/components/questions/standard'
import { userKey } from '@/platform/storage'

const lastKey = userKey<GradingStandard>('questionZw')

/** The grading standard of a new homework. Unless she unticks it, the next one begins with it. */
export function useRememberedStandard(language: EssayLanguage) {
  const general = { ...generalStandard(), subject: language }
  const last = lastKey.get()
  const standard = ref<GradingStandard>(last?.subject === language ? last : general)
  const isRemembered = ref(true)
  watch(
    [standard, isRemembered],
    () => {
      if (isRemembered.value) lastKey.set(standard.value)
      else if (last) lastKey.set(last)
      else lastKey.remove()
    },
    { deep: true },
  )

  /** It is a copy of a question that may have been changed or deleted since. */
  async function refresh() {
    const kept = standard.value
    if (kept.type === StandardType.general) return
    const question = await getQuestion(kept.id).catch((error) => isNothingFound(error) && general)
    if (question && standard.value === kept) standard.value = { ...kept, ...question }
  }
  void refresh()

  return { standard, isRemembered }
}
