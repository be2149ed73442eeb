import { computed, ref } from 'vue'
import { getLatestPolishTask, type PolishTask, type RePolishType } from '@/api/essays/customPolish'
import { failureMessage } from '@/api/failure'
import { toast } from '@/platform/dialogs'
import { usePolling } from '@/utils/page/usePolling'
import { isRunning } from './revisions'

interface Options {
  /** The initial task; possibly only its id. */
  first: Partial<PolishTask>
  /** Called when the service has no task for the essay. */
  missing: () => void
}

/** Polls an essay's latest task until its revisions are generated. */
export function useTask(answerId: string, { first, missing }: Options) {
  const task = ref(first)
  const records = computed(() => task.value.records ?? [])
  const type = ref<RePolishType>()
  /** The index of the revision being shown. */
  const place = computed({
    get: () =>
      Math.max(
        0,
        records.value.findIndex(({ polishType }) => polishType === type.value),
      ),
    set: (index) => (type.value = records.value[index].polishType),
  })

  let isFailing = false
  async function ask() {
    try {
      const latest = await getLatestPolishTask(answerId)
      isFailing = false
      return latest
    } catch (error) {
      if (!isFailing) toast(failureMessage(error, '查询失败'))
      isFailing = true
      throw error
    }
  }

  function show(latest: Partial<PolishTask> | null) {
    if (latest?.id) task.value = latest
    else missing()
    return !latest?.id || !isRunning(latest)
  }

  const { start: refresh } = usePolling(ask, show, { afterError: 5000 })
  refresh()

  function replace(newTask: PolishTask) {
    task.value = newTask
    refresh()
  }

  return { task, records, place, refresh, replace }
}
