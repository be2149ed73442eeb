/** What a homework's detail page sends once it has counted the submissions. */
export interface HomeworkCounts {
  homeworkId: string
  name: string
  className: string
  submitNum: number
  unSubmitNum: number
  totalNum: number
  submitRate: string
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

/** For each message name, the fields to merge into the record. */
const changes = {
  updateHomeworkItem: filledFields,
  reloadPage: (message) => (message.isReload ? filledFields(message) : {}),
  reload: filledFields,
  updateCheckin: filledFields,
  scanWorkChanged: (message) => message,
  updateSheet: ({ name }) => ({ name }),
  updateData: ({ name }) => ({ name }),
} satisfies Record<string, (message: TaskMessage) => object>

export type TaskMessageName = keyof typeof changes

/** A message without an id is about the record that its page was opened with. */
export function mergeTaskUpdate(
  record: { id: string },
  name: TaskMessageName,
  message?: TaskMessage,
) {
  const id = message?.homeworkId ?? message?.id ?? record.id
  if (message && String(id) === String(record.id)) Object.assign(record, changes[name](message))
}

const metaFields = ['homeworkId', 'id', 'isReload']

/** Empty fields are skipped, because the sending page may not know their values. */
function filledFields(message: TaskMessage) {
  const filled = Object.entries(message).filter(
    ([name, value]) => !metaFields.includes(name) && value != null && value !== '',
  )
  return Object.fromEntries(filled)
}
