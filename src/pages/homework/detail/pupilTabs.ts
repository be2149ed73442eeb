/*
 * Lists the tabs above a homework's pupils.
 */
import { PupilFilter } from '@/api/homework/homework'
import type { PupilTab } from '@/components/classOverview/usePupilList'

const { all, notSubmitted, submitted } = PupilFilter

/**
 * Tabs are addressed by position, as in `submittedTab`, so their order matters. The last two hold
 * the same pupils and differ in showing scores.
 */
export const pupilTabs: PupilTab[] = [
  { name: '全部', type: all, showsScores: false, canAdd: true },
  { name: '待上传', type: notSubmitted, showsScores: false, withoutWorks: true },
  { name: '已上传', type: submitted, showsScores: false },
  { name: '显示成绩', type: submitted, showsScores: true },
]

/** The tab whose pupils the sheets offer for selection. */
export const submittedTab = 2
