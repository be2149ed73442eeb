import { shallowReactive } from 'vue'
import { failureMessage } from '@/api/failure'
import {
  getCheckinSubmitInfo,
  type CheckinDay,
  type CheckinListQuery,
  type CheckinSubmissionRow,
  type CheckinSubmitInfo,
} from '@/api/checkin/checkinRecords'
import { toast } from '@/platform/dialogs'
import { filterQuery, tapFilter, type PupilFilter } from './pupilFilters'
import { reloadWhenOutdated } from '@/utils/page/reloadWhenOutdated'
import { trackLatest } from '@/utils/page/trackLatest'

export type DayPupils = ReturnType<typeof useDayPupils>

const nobody: CheckinSubmitInfo = {
  submittedCount: 0,
  notSubmittedCount: 0,
  pendingCommentCount: 0,
  commentedCount: 0,
  excellentCount: 0,
  lateCount: 0,
}

/** The pupils of one day of a check-in task, as its page lists them. */
export function useDayPupils() {
  const list = shallowReactive({
    checkInId: '',
    day: undefined as CheckinDay | undefined,
    /** 1: who has checked in. 2: who has not. */
    status: 1 as CheckinListQuery['status'],
    filters: [] as PupilFilter[],
    keyword: '',
    /** Undefined until they have loaded. */
    counts: undefined as CheckinSubmitInfo | undefined,
    /** Undefined while other ones are loading. */
    rows: undefined as CheckinSubmissionRow[] | undefined,
    failure: '',
  })

  /** Also what an export of the list has in it. */
  const query = (): CheckinListQuery => ({
    checkInId: list.checkInId,
    checkInDayId: list.day!.id,
    status: list.status,
    ...filterQuery(list.filters),
    studentName: list.keyword.trim(),
  })

  /** What the rows on the screen were asked for with. */
  let shown: CheckinListQuery | undefined
  const newRequest = trackLatest()

  async function load() {
    const isLatest = newRequest()
    if (!list.day) return void Object.assign(list, { counts: undefined, rows: undefined })
    const wanted = query()
    // Rows of another day, tab or search would be taken for those that were asked for.
    if (JSON.stringify(wanted) !== JSON.stringify(shown)) list.rows = undefined
    if (wanted.checkInDayId !== shown?.checkInDayId) list.counts = undefined
    list.failure = ''
    try {
      const info = await getCheckinSubmitInfo(wanted)
      if (!isLatest()) return
      shown = wanted
      Object.assign(list, { counts: info, rows: info.list ?? [] })
    } catch (error) {
      console.warn(error)
      if (!isLatest()) return
      if (list.rows) toast(failureMessage(error, '加载失败'), { yields: true })
      else list.failure = failureMessage(error, '加载失败')
    }
  }
  reloadWhenOutdated(load)

  /** Lists the pupils of a day, or of the same day again. Another task begins without filters. */
  function show(checkInId: string, day?: CheckinDay) {
    if (checkInId !== list.checkInId) Object.assign(list, { status: 1, filters: [], keyword: '' })
    Object.assign(list, { checkInId, day })
    return load()
  }

  /** For the preview of a task that no pupil has seen. */
  const showNobody = (day?: CheckinDay) =>
    void Object.assign(list, { day, counts: nobody, rows: [] })

  function chooseStatus(status: CheckinListQuery['status']) {
    Object.assign(list, { status, filters: [] })
    return load()
  }

  function chooseFilter(filter: PupilFilter | 'all') {
    if (filter === 'all' && !list.filters.length) return
    list.filters = tapFilter(list.filters, filter)
    return load()
  }

  function typeKeyword(keyword: string) {
    list.keyword = keyword
    // An empty field above a few found pupils would look like a small class.
    if (!keyword) void load()
  }

  return Object.assign(list, {
    query,
    load,
    show,
    showNobody,
    chooseStatus,
    chooseFilter,
    typeKeyword,
  })
}
