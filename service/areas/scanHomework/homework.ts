import type { ScanRuleTemplate } from '@/api/scanHomework/scanHomework'
import { cardFields, gradedCount, submissionCounts } from '@service/school/homework/cards'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { taskKind } from '@service/school/taskTypes'
import { defineWorks, type Work } from '@service/school/works/works'

export interface ScanDetails {
  content: string
  /** Hand-ins earn points by its items; null: they earn none. */
  rule: ScanRuleTemplate | null
}

/** A pupil's registration. */
export interface ScanWork extends Work {
  itemCode?: string
}

export const scanWorks = defineWorks<ScanWork>()

/** Homework on paper, which the teacher registers by scanning the pupils' codes. */
export const scanHomework = defineHomeworkKind<ScanDetails>({
  name: 'ScanHomework',
  dataType: taskKind.scanHomework,
  label: '扫码作业',
  order: 90,
  isOptIn: true,
  deletePath: '/user/scanHomework/:id',
  toCard({ state }, homework) {
    const counts = submissionCounts(state, homework, scanWorks)
    return {
      scanHomeworkInfo: {
        ...cardFields(state, homework),
        ...counts,
        title: homework.name,
        submittedCount: counts.submitNum,
        correctedNum: gradedCount(state, homework, scanWorks),
      },
    }
  },
})
