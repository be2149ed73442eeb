import { PupilFilter } from '@/api/homework/homework'
import type { PupilTab } from '@/components/classOverview/usePupilList'

export const pupilTabs: PupilTab[] = [
  { name: '全部', type: PupilFilter.all, canAdd: true },
  { name: '待上传', type: PupilFilter.notSubmitted, withoutWorks: true },
  { name: '已上传', type: PupilFilter.submitted },
]

export const submittedTab = 2
