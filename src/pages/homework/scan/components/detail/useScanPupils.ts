import { reactive, shallowReactive } from 'vue'
import { getScanSubmitInfo } from '@/api/scanHomework/scanHomework'
import { submitInfoOf } from '@/components/scanHomework/submitInfo'
import { useListLoading } from '@/utils/page/useListLoading'
import {
  keepInPlace,
  matches,
  registeredAs,
  toPupil,
  type ListedPupil,
  type Status,
} from './scanPupils'

/** The pupils of a homework under one filter of the service, with a search through them. */
export function useScanPupils(homeworkId: string, onLoaded = () => {}) {
  const list = shallowReactive({
    all: [] as ListedPupil[],
    keyword: '',
    isLoading: false,
    failure: '',
    /** What the search finds. */
    get pupils() {
      return this.all.filter((pupil) => matches(pupil, this.keyword))
    },
    /** Also those that the search hides. */
    get selected() {
      return this.all.filter(({ isSelected }) => isSelected)
    },
  })
  let filterKey = ''

  const { load, restart } = useListLoading(list, {
    query: () => ({ filterKey }),
    request: async () => submitInfoOf(await getScanSubmitInfo(homeworkId, filterKey)).map(toPupil),
    show(latest) {
      list.all = keepInPlace(latest, list.all).map((pupil) => reactive(pupil))
      onLoaded()
    },
    clear: () => (list.all = []),
    failed: '学生提交情况加载失败',
  })

  function show(key: string) {
    filterKey = key
    return restart()
  }

  /** They keep their places until `release`, because the next tap is meant for whoever is beside them. */
  function hold(ids: string[], status: Status) {
    for (const pupil of list.all) {
      if (ids.includes(pupil.id)) Object.assign(pupil, registeredAs(status), { isHeld: true })
    }
  }

  function release() {
    for (const pupil of list.all) pupil.isHeld = false
  }

  return Object.assign(list, {
    search: (text: string) => void (list.keyword = text),
    load,
    show,
    hold,
    release,
  })
}

export type ScanPupils = ReturnType<typeof useScanPupils>
