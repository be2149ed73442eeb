import { cardFields, gradedCount, submissionCounts } from '@service/school/homework/cards'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { taskKind } from '@service/school/taskTypes'
import { defineWorks } from '@service/school/works/works'

export const scanWorks = defineWorks()

/** Homework on paper, which the teacher registers by scanning the pupils' codes. */
export const scanHomework = defineHomeworkKind<null>({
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
