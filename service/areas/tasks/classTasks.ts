import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { labelOfClass, type SchoolClass } from '@service/school/classes'
import { localTime } from '@service/core/clock'
import type { State } from '@service/state'
import { isGraded, worksIn, type Works } from '@service/school/works/works'

/**
 * What a teacher gave to a class or told it, as the lists of all work show it. Essay homework is not
 * among them: see api/homework.ts.
 */
export interface ClassTask {
  id: string
  creatorId: string
  createTime: string
  item: HomeworkTaskItem
}

/** Where an entry has the record of its kind. */
const recordFields = {
  2: 'homeworkInfo',
  3: 'sheetInfo',
  4: 'commentInfo',
  5: 'smartHomeworkInfo',
  6: 'smartHomeworkInfo',
  8: 'checkinInfo',
  9: 'scanHomeworkInfo',
} as const

export type ClassTaskKind = keyof typeof recordFields

/** The record of a kind, as far as the class and the time of creation don't give it. */
export type NewTask<Kind extends ClassTaskKind> = Omit<
  NonNullable<HomeworkTaskItem[(typeof recordFields)[Kind]]>,
  'id' | 'classId' | 'className' | 'createTime'
>

export function addTask<Kind extends ClassTaskKind>(
  state: Pick<State, 'tasks' | 'newId'>,
  schoolClass: SchoolClass,
  time: number,
  dataType: Kind,
  record: NewTask<Kind>,
): ClassTask {
  const id = state.newId()
  const createTime = localTime(time)
  const known = { id, createTime, classId: schoolClass.id, className: labelOfClass(schoolClass) }
  const item = { dataType, [recordFields[dataType]]: { ...record, ...known } }
  const task = { id, creatorId: schoolClass.creatorId, createTime, item }
  state.tasks.set(id, task)
  return task
}

export const rateOf = (part: number, total: number) =>
  `${total ? Math.round((part / total) * 100) : 0}%`

/** How many pupils have handed in a homework whose works are kept, and how many works are graded. */
export function countWorks(works: Works, homeworkId: string, totalNum = 0) {
  const submitted = worksIn(works, { homeworkId })
  const graded = submitted.filter(isGraded).length
  return {
    submitNum: submitted.length,
    unSubmitNum: totalNum - submitted.length,
    totalNum,
    submitRate: rateOf(submitted.length, totalNum),
    correctedNum: graded,
    correctNum: graded,
  }
}

/** With what has been handed in until now. */
export function showTask(state: State, { id, item }: ClassTask): HomeworkTaskItem {
  const { dataType, homeworkInfo, smartHomeworkInfo } = item
  if (dataType === 2 && homeworkInfo) {
    const counts = countWorks(state.wordWorks, id, homeworkInfo.totalNum)
    return { dataType, homeworkInfo: { ...homeworkInfo, ...counts } }
  }
  if (dataType === 6 && smartHomeworkInfo) {
    const counts = countWorks(state.smartWorks, id, smartHomeworkInfo.totalNum)
    return { dataType, smartHomeworkInfo: { ...smartHomeworkInfo, ...counts } }
  }
  return item
}
