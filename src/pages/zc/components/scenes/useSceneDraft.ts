import { ref, watchEffect, type Ref } from 'vue'
import { useQuestionDraft } from '@/pages/zc/components/useQuestionDraft'

/**
 * What a page of scenes has, from the teacher's words to the questions that the service wrote, until
 * the sheet is saved: see `useEditDraft`. Returns its id for the sheet.
 */
export function useSceneDraft<Work>(page: string, work: Ref<Work>) {
  const { form, draftId, begin } = useQuestionDraft<Work>(page)
  const hasBegun = ref(false)
  const untouched = work.value
  void begin(untouched).then((begun) => {
    if (begun !== untouched) work.value = begun
    hasBegun.value = true
  })
  watchEffect(() => {
    if (hasBegun.value) form.value = work.value
  })
  return draftId
}
