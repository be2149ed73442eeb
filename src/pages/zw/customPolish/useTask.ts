import { computed, ref } from 'vue'
import { getLatestPolishTask, type PolishTask, type RePolishType } from '@/api/essays/customPolish'
import { failureMessage } from '@/api/failure'
import { toast } from '@/platform/dialogs'
import { usePolling } from '@/utils/page/usePolling'
import { isRunning } from './revisions'

interface Options {
  /** The initial task; possibly only its id. */
  initialTask: Partial<PolishTask>
  /** Called when the service has no task for the essay. */
  onMissing: () => void
}

/** Polls an essay's latest task until its revisions are generated. */
export function useTask(answerId: string, { initialTask, onMissing }: Options) {
  const task = ref(initialTask)
  const records = computed(() => task.value.records ?? [])
  const type = ref<RePolishType>()
  /** The index of the revision being shown. */
  const activeIndex = computed({
    get: () =>
      Math.max(
        0,
        records.value.findIndex(({ polishType }) => polishType === type.value),
      ),
    set: (index) => (type.value = records.value[index].polishType),
  })

  const isFailing = ref(false)
  async function fetchTask() {
    try {
      const latest = await getLatestPolishTask(answerId)
      isFailing.value = false
      return latest
    } catch (error) {
      if (!isFailing.value) toast(failureMessage(error, '查询失败'))
      isFailing.value = true
      throw error
    }
  }

  function show(latest: Partial<PolishTask> | null) {
    if (latest?.id) task.value = latest
    else onMissing()
    return !latest?.id || !isRunning(latest)
  }

  const { start: refresh } = usePolling(fetchTask, show)
  refresh()

  function replace(newTask: PolishTask) {
    task.value = newTask
    refresh()
  }

  return { task, records, activeIndex, isFailing, refresh, replace }
}
