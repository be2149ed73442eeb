import { computed, ref } from 'vue'
import { getLatestPolishTask, type PolishTask, type RePolishType } from '@/api/essays/customPolish'
import { failureCode, failureMessage } from '@/api/failure'
import { toast } from '@/platform/dialogs'
import { reloadWhenOutdated } from '@/utils/page/reloadWhenOutdated'
import { usePolling } from '@/utils/page/usePolling'
import { isRunning } from './revisions'

interface Options {
  /** The initial task: only its id, or the reply to its creation. */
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

  const isLoaded = computed(() => task.value.status !== undefined)
  const failure = ref<'lost' | 'refused'>()
  /** Nothing can be shown yet, or what is shown as running is no longer followed. */
  const hasFailed = computed(() =>
    isLoaded.value
      ? failure.value === 'refused' && isRunning(task.value)
      : failure.value !== undefined,
  )

  /** A task that was just created. Its reply counts as the first poll, so that the next one waits. */
  let created = isLoaded.value ? initialTask : undefined

  async function fetchTask() {
    if (created) return created
    try {
      const latest = await getLatestPolishTask(answerId)
      failure.value = undefined
      return latest
    } catch (error) {
      if (!failure.value) toast(failureMessage(error, '查询失败'))
      failure.value = failureCode(error) === undefined ? 'lost' : 'refused'
      throw error
    }
  }

  /** Returns whether the task has ended. */
  function show(latest: Partial<PolishTask> | null) {
    if (created) {
      created = undefined
      return false
    }
    if (!latest?.id) {
      onMissing()
      return true
    }
    task.value = { ...latest, status: latest.status ?? '' }
    return !isRunning(latest)
  }

  const { start } = usePolling(fetchTask, show)
  start()

  function refresh() {
    failure.value = undefined
    start()
  }
  reloadWhenOutdated(refresh)

  function replace(newTask: PolishTask) {
    task.value = created = newTask
    refresh()
  }

  return { task, records, activeIndex, isLoaded, hasFailed, refresh, replace }
}
