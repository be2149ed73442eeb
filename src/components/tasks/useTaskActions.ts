import { onScopeDispose, type Ref } from 'vue'
import { exportWordHomework } from '@/api/exports/batchExports'
import type { ClassTaskKind } from '@/api/homework/taskKind'
import { deleteTask, type HomeworkTaskItem } from '@/api/homework/tasks'
import { taskKinds, type TaskPageAddress } from '@/config/taskKinds'
import { appEvents } from '@/platform/appEvents'
import { askModal, chooseAction, toast, withLoading, type Menu } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { useBackgroundExport } from '@/utils/exports/useBackgroundExport'
import { useBusy } from '@/utils/page/useBusy'
import { shareMiniProgramCard } from '@/utils/sharing/shareMiniProgramCard'
import { cardContentOf } from './cardContent/cardContent'
import { shareCardOf } from './shareCard'
import { taskListeners } from './taskChanges'
import { deletionOf } from './taskDeletion'
import { keyOfTask, recordOf } from './taskKey'
import { mergeTaskUpdate } from './taskMessages'

interface TaskList<Item> {
  items: Ref<Item[]>
  /** Also runs when tasks come or turn out to be gone, and when classes or their pupils change. */
  refresh: () => unknown
  /** Opens the export options of a class homework. */
  chooseExport?: (item: Item) => unknown
  /** The list of the homework tab or of one class. */
  inClass?: boolean
  /** What a card's menu has besides deletion. */
  menu?: Array<'share' | 'edit'>
}

const kindOf = ({ dataType }: HomeworkTaskItem) => dataType as ClassTaskKind
const idOf = (item: HomeworkTaskItem) => recordOf(item)!.id

/**
 * The actions of a list's task cards. They belong to the list because a card may be unmounted or
 * reloaded by the time a page opened from it reports a change.
 */
export function useTaskActions<Item extends HomeworkTaskItem>({
  items,
  refresh,
  chooseExport,
  inClass = false,
  menu = inClass ? ['share', 'edit'] : ['edit'],
}: TaskList<Item>) {
  const { run } = useBusy()
  const { startExport } = useBackgroundExport()

  const positionOf = (key: string) => items.value.findIndex((item) => keyOfTask(item) === key)
  const stops = [
    appEvents.on('taskCreated', refresh),
    appEvents.on('tasksDeleted', refresh),
    appEvents.on('classesChanged', refresh),
    appEvents.on('classEdited', refresh),
    appEvents.on('taskDeleted', (key) => {
      const at = positionOf(key)
      if (at >= 0) items.value.splice(at, 1)
    }),
    appEvents.on('taskChanged', ({ key, name, message, editedInClass }) => {
      const item = items.value[positionOf(key)]
      if (item) mergeTaskUpdate(recordOf(item)!, name, message, editedInClass)
    }),
  ]
  onScopeDispose(() => stops.forEach((stop) => stop()))

  const openFor = (item: Item, page: TaskPageAddress, isEdit = false) =>
    openPage(page, {
      on: taskListeners(item.dataType, idOf(item), isEdit && inClass ? item.dataType : undefined),
    })

  const open = (item: Item) =>
    openFor(item, taskKinds[kindOf(item)].page(idOf(item), item.homeworkInfo))

  function openMenu(item: Item) {
    const card = menu.includes('share') && shareCardOf(item)
    const { page, editor } = taskKinds[kindOf(item)]
    // A class's scan homework is edited on its detail page.
    const edit = inClass && item.scanHomeworkInfo ? page : editor
    const actions: Menu = {
      ...(card && { 分享: () => shareMiniProgramCard(card) }),
      ...(edit && menu.includes('edit') && { 编辑: () => openFor(item, edit(idOf(item)), true) }),
      删除: { danger: true, run: () => run(() => confirmDelete(item), '删除失败') },
    }
    return chooseAction(actions, '更多操作')
  }

  async function confirmDelete(item: Item) {
    const { title, content, done, checksReply } = deletionOf(item, inClass)
    if ((await askModal({ title, content, danger: true })) !== 'confirmed') return
    const reply = await withLoading('删除中', () => deleteTask(kindOf(item), idOf(item)))
    const { re } = (reply ?? {}) as { re?: boolean }
    // A class's list takes any other reply but "false" for a success.
    const isRefused = re === false || (inClass ? reply === false : !reply)
    if (checksReply && isRefused) return toast('删除失败')
    const key = positionOf(keyOfTask(item))
    remove(item)
    if (inClass && item.homeworkInfo)
      appEvents.emit('homeworkList', { type: 'deleteHomework', key })
    toast(done)
    if (inClass && item.scanHomeworkInfo) await refresh()
  }

  const remove = (item: Item) => appEvents.emit('taskDeleted', keyOfTask(item))

  async function exportWorks(card: Item) {
    let item = card
    const isWords = Boolean(item.homeworkInfo?.type)
    if (!cardContentOf(item)?.exportable) {
      // They may have been graded since.
      await withLoading('加载中...', async () => refresh())
      item = items.value[positionOf(keyOfTask(card))] ?? card
    }
    if (!cardContentOf(item)?.exportable) {
      const works = item.smartHomeworkInfo ? '作业' : isWords ? '字词' : '作文'
      return toast(`暂无可导出的${works}`)
    }
    return isWords ? startExport(() => exportWordHomework(idOf(item))) : chooseExport?.(item)
  }

  return { open, openMenu, exportWorks, remove }
}
