import type { ZcHomeworkListItem } from '@/api/homework/questionHomework'
import { TaskKind } from '@/api/homework/taskKind'
import { taskListeners } from '@/components/tasks/taskChanges'
import { mergeTaskUpdate } from '@/components/tasks/taskMessages'
import { openPage } from '@/platform/pages'

/** Its page tells how many have handed in; the lists of the tabs show the same. */
export function openListedHomework(item: ZcHomeworkListItem, { takesSheets = false } = {}) {
  const lists = taskListeners(TaskKind.wordHomework, item.id)
  const address =
    `/pages/zc/homework/index?homeworkId=${item.id}${takesSheets ? '&navToIdentify=true' : ''}` as const
  return openPage(address, {
    on: {
      updateHomeworkItem(counts) {
        mergeTaskUpdate(item, 'updateHomeworkItem', counts)
        lists.updateHomeworkItem(counts)
      },
    },
  })
}
