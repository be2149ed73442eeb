import { defineComponent, watch, type PropType } from 'vue'
import { isFinal } from '@/components/records/recordState'
import { usePolling } from '@/utils/page/usePolling'
import type { ListedPupil, PupilList } from './usePupilList'

/**
 * Follows one pupil's work until it is graded, and shows nothing. Each load of the list makes new
 * entries: the polling begins anew with each, so that a late reply never reaches one loaded since.
 */
export default defineComponent({
  props: {
    pupil: { type: Object as PropType<ListedPupil>, required: true },
    list: { type: Object as PropType<PupilList>, required: true },
  },
  setup(props) {
    const { list } = props
    const ask = () => list.getStatus(props.pupil.answerId!)
    const { start } = usePolling(
      () => (list.retriesStatus ? ask().catch(() => undefined) : ask()),
      (reply) => {
        if (!reply || !isFinal(reply.status)) return false
        list.setGrading(props.pupil, reply)
        return true
      },
    )
    watch(() => props.pupil, start, { immediate: true })
    return () => null
  },
})
