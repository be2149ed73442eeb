/** A message from a detail or edit page to the list, about the record that it changed. */
export interface TaskMessage {
  homeworkId?: string | number
  id?: string | number
  isReload?: boolean
  [field: string]: unknown
}

/** For each message name, the fields to merge into the record. */
const changes: Record<string, (message: TaskMessage) => object> = {
  updateHomeworkItem: filledFields,
  reloadPage: (message) => (message.isReload ? filledFields(message) : {}),
  reload: filledFields,
  updateCheckin: filledFields,
  scanWorkChanged: (message) => message,
  updateSheet: ({ name }) => ({ name }),
  updateData: ({ name }) => ({ name }),
}

export const taskMessages = Object.keys(changes)

/** A message without an id is about the record that its page was opened with. */
export function mergeTaskUpdate(record: { id: string }, name: string, message?: TaskMessage) {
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
