import type { TaskKind } from '@/api/homework/taskKind'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import type { Context } from '@service/core/service'
import { defineValue, type State } from '@service/core/state'
import type { TeacherContext } from './teachers'

/** The `dataType` of a card. The service imports no values from the app; the type keeps both equal. */
export const taskKind: typeof TaskKind = {
  essayHomework: 1,
  wordHomework: 2,
  scoreSheet: 3,
  classComment: 4,
  commonHomework: 5,
  smartHomework: 6,
  gradingBatch: 7,
  checkin: 8,
  scanHomework: 9,
}

/** The `type` on the card that essay and word homework share. */
export const homeworkType = { essay: 0, word: 1 }

/** How a kind of homework or of batch appears in the filter of the task list. */
export interface TaskFilter {
  /** What the app sends to filter by it: 'EssayHomework'. */
  name: string
  /** The `dataType` of its cards. */
  dataType: TaskKind
  label: string
  /** Its position in the filter; the smallest comes first. */
  order: number
  /** Listed only when the request says `includeCheckinScan`. */
  isOptIn?: boolean
}

/** A source of the task list: made by `defineHomeworkKind` or `defineBatchKind`. */
export interface TaskType extends TaskFilter {
  /** All that the teacher may see. */
  listTasks(call: TeacherContext & Context): Task[]
}

export interface Task {
  id: string
  /** Missing for a batch. */
  classId?: string
  createTime: string
  /** What a search by keyword looks through. */
  searchTexts(): Array<string | undefined>
  /** A function, so that only the cards of the requested page are counted. */
  toCard(): HomeworkTaskItem
}

/** The task types of all areas, in the order of the filter. */
export const taskTypes = defineValue((): TaskType[] => [])

export function registerTaskTypes(state: State, types: TaskType[]) {
  const registered = taskTypes(state)
  for (const type of types) {
    if (registered.some(({ name }) => name === type.name)) {
      throw new Error(`The task type "${type.name}" is declared twice`)
    }
    registered.push(type)
  }
  registered.sort((a, b) => a.order - b.order)
}
