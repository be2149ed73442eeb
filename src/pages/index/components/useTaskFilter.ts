import { computed, reactive, ref } from 'vue'
import { getHomeTaskTypes, type HomeTaskType } from '@/api/homework/tasks'
import { requireList } from '@/utils/lists/listReplies'

/** The filter state of the home page's task list. */
export function useTaskFilter() {
  const types = ref<HomeTaskType[]>([])
  const filter = reactive({
    /** Names of types; null means all. */
    selectedQuesTypes: [] as string[] | null,
    /** A value of the dictionary "TaskTimeRangeEnum". */
    timeRangeValue: 'ALL',
    /** Search text for the remarks. */
    remark: '',
  })

  /** Whether the filter may hide some tasks. */
  const isFiltered = computed(() => {
    const { selectedQuesTypes, timeRangeValue, remark } = filter
    const hasSomeTypes = selectedQuesTypes && selectedQuesTypes.length < types.value.length
    return Boolean(hasSomeTypes || timeRangeValue !== 'ALL' || remark)
  })

  let loading: Promise<void> | undefined
  /**
   * Also selects all types again; the rest of the filter stays. Calls at the same time share one
   * request: a second reply would undo what the teacher has chosen after the first.
   */
  const loadTypes = () => (loading ??= requestTypes().finally(() => (loading = undefined)))

  async function requestTypes() {
    types.value = requireList(await getHomeTaskTypes())
    filter.selectedQuesTypes = types.value.map(({ name }) => name)
  }

  function apply(names: string[] | null, remark: string, timeValue: string) {
    filter.selectedQuesTypes = names
    filter.remark = remark
    if (timeValue) filter.timeRangeValue = timeValue
  }

  return { types, filter, isFiltered, loadTypes, apply }
}
