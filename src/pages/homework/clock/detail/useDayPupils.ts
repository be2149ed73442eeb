import { shallowReactive } from 'vue'
import {
  getCheckinSubmitInfo,
  type CheckinDay,
  type CheckinListQuery,
  type CheckinSubmissionRow,
  type CheckinSubmitInfo,
} from '@/api/checkin/checkinRecords'
import { filterQuery, tapFilter, type PupilFilter } from './pupilFilters'
import { useListLoading } from '@/utils/page/useListLoading'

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
    rows: [] as CheckinSubmissionRow[],
    isLoading: false,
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

  const { load } = useListLoading(list, {
    // A preview has a day, but no task yet.
    query: () => (list.checkInId && list.day ? query() : undefined),
    request: getCheckinSubmitInfo,
    show: (info) => Object.assign(list, { counts: info, rows: info.list ?? [] }),
    clear: () => (list.rows = []),
  })

  /** Lists the pupils of a day, or of the same day again. Another task begins without filters. */
  function show(checkInId: string, day?: CheckinDay) {
    if (checkInId !== list.checkInId) Object.assign(list, { status: 1, filters: [], keyword: '' })
    if (day?.id !== list.day?.id) list.counts = undefined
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
