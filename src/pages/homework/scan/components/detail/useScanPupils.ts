import { computed, reactive, ref, shallowRef } from 'vue'
import { failureMessage } from '@/api/failure'
import { getScanSubmitInfo } from '@/api/scanHomework/scanHomework'
import { submitInfoOf } from '@/components/scanHomework/submitInfo'
import {
  keepInPlace,
  matches,
  registeredAs,
  toPupil,
  type ListedPupil,
  type Status,
} from './scanPupils'
import { reloadWhenOutdated } from '@/utils/page/reloadWhenOutdated'
import { trackLatest } from '@/utils/page/trackLatest'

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
      all.value = keepInPlace(items.map(toPupil), all.value).map((pupil) => reactive(pupil))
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

  /** They keep their places until `release`, because the next tap is meant for whoever is beside them. */
  function hold(ids: string[], status: Status) {
    for (const pupil of all.value) {
      if (ids.includes(pupil.id)) Object.assign(pupil, registeredAs(status), { isHeld: true })
    }
  }

  function release() {
    for (const pupil of all.value) pupil.isHeld = false
  }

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
    hold,
    release,
  })
}

export type ScanPupils = ReturnType<typeof useScanPupils>
