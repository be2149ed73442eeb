import { TaskKind } from '@/api/homework/taskKind'

/** What a homework's detail page sends once it has counted the submissions. */
export interface HomeworkCounts {
  homeworkId: string
  name: string
  className: string
  submitNum: number
  unSubmitNum: number
  totalNum: number
  submitRate: string
  publishTime?: string
  /** Null: none. */
  deadline?: string | null
  publishStatus?: string | null
  /** The graded works. Cards of AI-graded homework have their number under the second name. */
  correctedNum?: number
  correctNum?: number
}

/** What a homework's editor sends after saving. */
export interface HomeworkEdit {
  isReload: true
  homeworkId: string
  id: string
  name: string
}

/** A message from a detail or edit page to the list, about the record that it changed. */
export interface TaskMessage {
  homeworkId?: string | number
  id?: string | number
  isReload?: boolean
  name?: string
}

type Change = (message: TaskMessage) => object

/** For each message name, the fields to merge into the record. */
const changes = {
  updateHomeworkItem: filledFields,
  reloadPage: ifSaved(filledFields),
  reload: filledFields,
  updateCheckin: filledFields,
  scanWorkChanged: (message) => message,
  updateSheet: ({ name }) => ({ name }),
  updateData: ({ name }) => ({ name }),
} satisfies Record<string, Change>

export type TaskMessageName = keyof typeof changes

/** The lists of a class merge the messages of these kinds' editors otherwise. */
const editsInClass: Partial<Record<TaskKind, Change>> = {
  [TaskKind.essayHomework]: ifSaved((message) => message),
  [TaskKind.wordHomework]: ifSaved((message) => message),
  [TaskKind.scanHomework]: ifSaved(filledFields),
}

/** A message without an id is about the record that its page was opened with. */
export function mergeTaskUpdate(
  record: { id: string },
  name: TaskMessageName,
  message?: TaskMessage,
  /** The kind of a task that was edited from a class's list. */
  editedInClass?: TaskKind,
) {
  const id = message?.homeworkId ?? message?.id ?? record.id
  if (!message || String(id) !== String(record.id)) return
  const change = (editedInClass && editsInClass[editedInClass]) ?? changes[name]
  Object.assign(record, change(message), { id: record.id })
}

function ifSaved(change: Change): Change {
  return (message) => (message.isReload ? change(message) : {})
}

/** A card's own class name has the grade, too, which some pages don't send. */
const keptFields = ['homeworkId', 'id', 'isReload', 'className']

/**
 * Empty fields are skipped, because the sending page may not know their values. Only a deadline can
 * be taken away.
 */
function filledFields(message: TaskMessage) {
  const isFilled = (name: string, value: unknown) =>
    (value != null && value !== '') || (name === 'deadline' && value === null)
  const filled = Object.entries(message).filter(
    ([name, value]) => !keptFields.includes(name) && isFilled(name, value),
  )
  return Object.fromEntries(filled)
}
