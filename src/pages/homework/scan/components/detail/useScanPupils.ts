import { computed, reactive, ref, shallowRef } from 'vue'
import { failureMessage } from '@/api/failure'
import { getScanSubmitInfo } from '@/api/scanHomework/scanHomework'
import { submitInfoOf } from '@/components/scanHomework/submitInfo'
import { matches, toPupil, type ScanPupil } from './scanPupils'
import { reloadWhenOutdated } from '@/utils/page/reloadWhenOutdated'
import { trackLatest } from '@/utils/page/trackLatest'

type ListedPupil = ScanPupil & { isSelected: boolean }

/** The pupils of a homework under one filter of the service, with a search through them. */
export function useScanPupils(homeworkId: string, onLoaded = () => {}) {
  const all = shallowRef<ListedPupil[]>([])
  const keyword = ref('')
  const isLoading = ref(false)
  const failure = ref('')
  let filterKey = ''
  const newRequest = trackLatest()

  function show(key: string) {
    filterKey = key
    all.value = []
    return load()
  }

  /** Pupils that are listed already stay on the screen meanwhile, and those selected stay so. */
  async function load() {
    const isLatest = newRequest()
    failure.value = ''
    isLoading.value = !all.value.length
    try {
      const items = submitInfoOf(await getScanSubmitInfo(homeworkId, filterKey))
      if (!isLatest()) return
      const chosen = new Set(all.value.filter(({ isSelected }) => isSelected).map(({ id }) => id))
      all.value = items
        .map(toPupil)
        .map((pupil) => reactive({ ...pupil, isSelected: chosen.has(pupil.id) }))
      onLoaded()
    } catch (error) {
      console.warn(error)
      if (!isLatest()) return
      all.value = []
      failure.value = failureMessage(error, '学生提交情况加载失败')
    } finally {
      if (isLatest()) isLoading.value = false
    }
  }
  reloadWhenOutdated(load)

  return reactive({
    all,
    keyword,
    search: (text: string) => void (keyword.value = text),
    /** What the search finds. */
    pupils: computed(() => all.value.filter((pupil) => matches(pupil, keyword.value))),
    /** Also those that the search hides. */
    selected: computed(() => all.value.filter(({ isSelected }) => isSelected)),
    isLoading,
    failure,
    load,
    show,
  })
}

export type ScanPupils = ReturnType<typeof useScanPupils>
