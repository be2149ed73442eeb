import { defineComponent, type PropType } from 'vue'
import { isFinal } from '@/components/records/recordState'
import { usePolling } from '@/utils/page/usePolling'
import type { ListedPupil, PupilList } from './usePupilList'

/**
 * Follows one pupil's work until it is graded, and shows nothing. The polling ends with the entry, so
 * that a late reply never reaches one that was loaded since.
 */
export default defineComponent({
  props: {
    pupil: { type: Object as PropType<ListedPupil>, required: true },
    list: { type: Object as PropType<PupilList>, required: true },
  },
  setup({ pupil, list }) {
    const ask = () => list.getStatus(pupil.answerId!)
    const { start } = usePolling(
      () => (list.retriesStatus ? ask().catch(() => undefined) : ask()),
      (reply) => {
        if (!reply || !isFinal(reply.status)) return false
        list.setGrading(pupil, reply)
        return true
      },
    )
    start()
    return () => null
  },
})
