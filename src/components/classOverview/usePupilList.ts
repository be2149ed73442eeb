import { reactive, shallowReactive } from 'vue'
import type { HomeworkSubmitInfo, PupilFilter, PupilSearch } from '@/api/homework/homework'
import { isGraded } from '@/components/records/recordState'
import { createQueue } from '@/platform/createQueue'
import { onPageReturn } from '@/platform/pages'
import { requireList } from '@/utils/lists/listReplies'
import { lookOf, type WorkStatus } from './workLook'
import { useListLoading } from '@/utils/page/useListLoading'

/** A pupil of a homework's class, and what has become of the work. */
export interface OverviewPupil {
  id: string
  name?: string | null
  studentNo?: string | null
  /** The work's id. */
  answerId?: string | null
  status: WorkStatus
  userScore?: number | null
}

export type ListedPupil<Pupil extends OverviewPupil = OverviewPupil> = Pupil & {
  isSelected: boolean
}

export interface PupilTab {
  name: string
  /** As the request for this kind of homework numbers it. */
  type: PupilFilter
  /** Whether choosing the tab shows scores in the place of badges. Undefined: it stays as it is. */
  showsScores?: boolean
  /** Pupils can be added to the class here. */
  canAdd?: boolean
  /** Nobody here has a work that a long press could act on. */
  withoutWorks?: boolean
  /** Which of the listed pupils are shown; all without it. The others are followed, too. */
  shows?: (pupil: Pick<OverviewPupil, 'status'>) => boolean
}

export type SubmitCounts = Omit<HomeworkSubmitInfo, 'students'>

/** What the opener is told. */
export interface ReportedCounts extends SubmitCounts {
  /** Undefined while not all works are listed. */
  correctedNum?: number
}

export interface GradingState {
  status: WorkStatus
  userScore?: number | null
}

interface PupilListOptions<Pupil extends OverviewPupil> {
  homeworkId: string
  tabs: PupilTab[]
  load: (homeworkId: string, search: PupilSearch) => Promise<SubmitCounts & { students: Pupil[] }>
  getStatus: (answerId: string) => Promise<GradingState>
  /** A refused request for a work's status is repeated; otherwise it is the last one. */
  retriesStatus?: boolean
  /** All pupils are selected when a sheet opens; otherwise none. */
  selectsAll?: boolean
  /** False: only the keyboard's search key starts a search, and emptying the field ends it. */
  searchesWhileTyping?: boolean
  /** Tells the page's opener how many have handed in. */
  report: (homeworkId: string, counts: ReportedCounts) => unknown
}

export type PupilList<Pupil extends OverviewPupil = OverviewPupil> = ReturnType<
  typeof usePupilList<Pupil>
>

/**
 * The pupils of one homework as its page lists them. It has the homework's id, because a page may
 * switch to another homework: a late reply then reaches neither the list nor the opener.
 */
export function usePupilList<Pupil extends OverviewPupil>({
  homeworkId,
  tabs,
  load: request,
  getStatus,
  retriesStatus = false,
  selectsAll = false,
  searchesWhileTyping = true,
  report,
}: PupilListOptions<Pupil>) {
  const list = shallowReactive({
    homeworkId,
    tab: 0,
    keyword: '',
    showsScores: false,
    pupils: [] as Array<ListedPupil<Pupil>>,
    isLoading: false,
    failure: '',
    get selected() {
      return this.pupils.filter((pupil) => pupil.isSelected)
    },
    get shown() {
      const { shows } = tabs[this.tab]
      return shows ? this.pupils.filter(shows) : this.pupils
    },
  })

  /** Those of the whole class, whatever was searched for. */
  let counts: SubmitCounts | undefined
  /** The last pupils listed, with what is selected. None when the selection is to begin anew. */
  let known: Array<ListedPupil<Pupil>> | undefined

  const { load, restart } = useListLoading(list, {
    query: () => ({ homeworkId: list.homeworkId, studentName: list.keyword, tab: list.tab }),
    async request({ homeworkId, studentName, tab }) {
      const search = { studentName, type: tabs[tab].type }
      const { students, ...newCounts } = await request(homeworkId, search)
      return { students: requireList(students), newCounts }
    },
    show({ students, newCounts }) {
      list.pupils = known = students.map(
        (pupil) => reactive({ ...pupil, isSelected: isSelected(pupil) }) as ListedPupil<Pupil>,
      )
      counts = newCounts
      // Pupils hand in while the teacher is elsewhere: the card that she came from may be outdated.
      reportCounts()
    },
    clear: () => (list.pupils = []),
  })

  // Pupils hand in while the teacher is elsewhere. A preview has none.
  onPageReturn(() => list.homeworkId && load())

  /** A reload beneath an open sheet keeps the teacher's choice. */
  function isSelected(pupil: Pupil) {
    if (!known) return selectsAll
    const before = known.find(({ id }) => id === pupil.id)
    return Boolean(before && staysSelected(before, pupil))
  }

  /** Not before they are loaded, which reports them, too. */
  function reportCounts() {
    if (!counts || list.isLoading) return
    const listsAllWorks = !list.keyword && !tabs[list.tab].withoutWorks
    report(list.homeworkId, {
      ...counts,
      correctedNum: listsAllWorks ? list.pupils.filter(isGraded).length : undefined,
    })
  }

  function typeKeyword(keyword: string) {
    list.keyword = keyword
    // An empty field above a few found pupils would look like a small class.
    if (searchesWhileTyping || !keyword) void load()
  }

  /** Lists the pupils of a tab, also of the current one, with a new selection. */
  function show(tab: number) {
    list.tab = tab
    known = undefined
    return restart()
  }

  function chooseTab(tab: number) {
    if (tab === list.tab) return
    list.showsScores = tabs[tab].showsScores ?? list.showsScores
    return show(tab)
  }

  function openHomework(id: string) {
    list.homeworkId = id
    counts = known = undefined
    return load()
  }

  /** What the pages answer that take in works. */
  const onWorks = {
    reloadPage: ({ isReload }: { isReload: boolean }) => isReload && load(),
  }

  function setGrading(pupil: ListedPupil, { status, userScore }: GradingState) {
    Object.assign(pupil, { status, userScore, isSelected: staysSelected(pupil, { status }) })
    reportCounts()
  }

  /** From a result page, which leads from pupil to pupil. */
  function showScore(answerId: string, userScore: number | null) {
    const pupil = list.pupils.find((other) => String(other.answerId) === String(answerId))
    if (pupil) pupil.userScore = userScore
  }

  // The browser has six connections to a host: a class being graded must leave some to the teacher.
  const inTurn = createQueue(4)

  return Object.assign(list, {
    tabs,
    load,
    typeKeyword,
    show,
    chooseTab,
    openHomework,
    reportCounts,
    onWorks,
    getStatus: (answerId: string) => inTurn(() => getStatus(answerId)),
    retriesStatus,
    setGrading,
    showScore,
  })
}

/** A work that has been graded since had no mark that the teacher could have seen or taken away. */
const staysSelected = (before: ListedPupil, now: GradingState) =>
  before.isSelected && lookOf(before)?.tone === lookOf(now)?.tone
