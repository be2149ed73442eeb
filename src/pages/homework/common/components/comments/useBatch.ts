import { computed, reactive, ref, watch } from 'vue'
import type { Submission } from '@/components/smartGrading/submission'
import {
  pendingTab,
  type SubmissionList,
} from '@/pages/homework/common/components/detail/useSubmissions'
import { toast } from '@/platform/dialogs'
import { toggled } from '@/utils/lists/toggled'

export type Batch = ReturnType<typeof useBatch>

/** The works that the teacher picks, to say the same about all of them. */
export function useBatch(list: SubmissionList) {
  const isOn = ref(false)
  /** In the order in which they were picked. */
  const ids = ref<string[]>([])

  /** All that can be picked. */
  const candidates = computed(() =>
    list.commentTab === pendingTab
      ? list.pupils.flatMap(({ answerId, isCommented }) => (isCommented ? [] : answerId || []))
      : [],
  )
  // Meanwhile a work may have been deleted, or another teacher has commented on it.
  watch(candidates, (left) => (ids.value = ids.value.filter((id) => left.includes(id))), {
    flush: 'sync',
  })

  function stop() {
    isOn.value = false
    ids.value = []
  }
  // Another tab or a search: what only loads again stays on the screen.
  watch(() => list.isLoading, stop, { flush: 'sync' })

  function start() {
    if (!candidates.value.length) return toast('暂无可批量点评的学生')
    isOn.value = true
  }

  return reactive({
    isOn,
    ids,
    candidates,
    start,
    stop,
    /** Undefined while works are not picked. */
    pickOf({ answerId }: Submission) {
      if (!isOn.value) return undefined
      return {
        isPossible: candidates.value.includes(answerId),
        isPicked: ids.value.includes(answerId),
      }
    },
    toggle({ answerId }: Submission) {
      if (!candidates.value.includes(answerId)) return toast('该学生暂不可批量点评')
      ids.value = toggled(ids.value, answerId)
    },
  })
}
