/** What a page that was opened from a list tells about the record that it shows or changes. */
export interface TaskMessage {
  homeworkId?: string | number
  id?: string | number
  isReload?: boolean
  [field: string]: unknown
}

/** What a message changes, by its name. */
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

const aboutMessage = ['homeworkId', 'id', 'isReload']

/** What a page left empty keeps its value: it may not know it. */
function filledFields(message: TaskMessage) {
  const filled = Object.entries(message).filter(
    ([name, value]) => !aboutMessage.includes(name) && value != null && value !== '',
  )
  return Object.fromEntries(filled)
}
