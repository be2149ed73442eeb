import type { TaskKind } from '@/api/homework/taskKind'
import { appEvents } from '@/platform/appEvents'
import { taskKey } from './taskKey'
import type { TaskMessage, TaskMessageName } from './taskMessages'

interface TaskChange {
  /** See `taskKey`. */
  key: string
  name: TaskMessageName
  message?: TaskMessage
  /** The kind of a task that was edited from a class's list. */
  editedInClass?: TaskKind
}

declare module '@/platform/appEvents' {
  interface AppEvents {
    /** Every list that shows the task changes its card. */
    taskChanged: TaskChange
    /** Every list drops the card with this key. */
    taskDeleted: string
  }
}

/**
 * Listeners for the page of a task, whichever page opens it. The tabs stay as they were left: what
 * happens to the task is to show in each of their lists.
 */
export function taskListeners(kind: TaskKind, id: string, editedInClass?: TaskKind) {
  const tell = (name: TaskMessageName) => (message?: TaskMessage) => {
    // The page may have gone on to another task: the second drafts, or a check-in of another class.
    const key = taskKey(kind, String(message?.homeworkId ?? message?.id ?? id))
    appEvents.emit('taskChanged', { key, name, message, editedInClass })
  }
  return {
    updateHomeworkItem: tell('updateHomeworkItem'),
    reloadPage: tell('reloadPage'),
    reload: tell('reload'),
    updateCheckin: tell('updateCheckin'),
    scanWorkChanged: tell('scanWorkChanged'),
    updateSheet: tell('updateSheet'),
    updateData: tell('updateData'),
    /** The second drafts that were started are a homework of their own. */
    resetPage: () => appEvents.emit('taskCreated'),
  }
}
