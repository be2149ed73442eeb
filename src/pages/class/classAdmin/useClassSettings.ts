import { computed, reactive, shallowRef } from 'vue'
import { getClass, saveClass, type ClassRecord } from '@/api/classes/classes'
import { failureMessage } from '@/api/failure'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { trackLatest } from '@/utils/page/trackLatest'

export type ClassSettings = ReturnType<typeof useClassSettings>
type Change = Partial<ClassRecord>

/**
 * The class's record, which several controls change and save as a whole. A change shows at once;
 * changes are saved one after another, in the order in which they were made.
 */
export function useClassSettings(classId: string) {
  const { opener } = usePage<'pages/class/classAdmin/index'>()
  /** As the service has it. */
  const loaded = shallowRef<ClassRecord>()
  const unsaved = shallowRef<Change[]>([])
  const record = computed(() => loaded.value && withChanges(loaded.value, unsaved.value))

  const newRequest = trackLatest()

  /** A failure keeps the record that is shown. */
  async function reload() {
    const isLatest = newRequest()
    try {
      const reply = await getClass(classId)
      if (isLatest() && reply?.id) loaded.value = reply
    } catch (error) {
      console.warn(error)
    }
  }

  let lastSave = Promise.resolve()

  function save(change: Change, onSaved: (saved: ClassRecord) => void) {
    unsaved.value = [...unsaved.value, change]
    const forget = () => (unsaved.value = unsaved.value.filter((other) => other !== change))
    lastSave = lastSave.then(async () => {
      // The whole record goes out: a colleague may have changed the rest since the page was opened.
      await reload()
      const saved = withChanges(loaded.value!, [change])
      try {
        await saveClass(classId, saved)
      } catch (error) {
        forget()
        toast(failureMessage(error, '保存失败，请稍后重试'))
        return reload()
      }
      loaded.value = saved
      await reload()
      forget()
      onSaved(loaded.value)
    })
    return lastSave
  }

  const tellOpener = ({ grade, gradeStr, classNum, name }: ClassRecord) =>
    opener.emit('updateClassInfo', { id: classId, grade, gradeStr, classNum, name })

  const saveInfo = (change: Change) =>
    save(change, (saved) => {
      toast('修改班级信息成功！')
      tellOpener(saved)
    })

  return reactive({
    classId,
    loaded,
    record,
    reload,
    saveGrade: (grade: Pick<ClassRecord, 'grade' | 'gradeStr' | 'classNum'>) => saveInfo(grade),
    saveJoining: (isAllowJoin: boolean) => saveInfo({ isAllowJoin }),
    saveName: (name: string) =>
      save({ name }, (saved) => {
        tellOpener(saved)
        opener.emit('reload', { isReload: true })
      }),
    saveFixedRoster: (isFixed: boolean) =>
      save({ isFixed }, (saved) =>
        toast(saved.isFixed ? '已开启固定花名册！' : '已关闭固定花名册'),
      ),
  })
}

/** Fills in the switches that the service has left out. */
function withChanges(loaded: ClassRecord, changes: Change[]): ClassRecord {
  const { isAllowJoin, isFixed } = loaded
  const switches = { isAllowJoin: isAllowJoin ?? true, isFixed: Boolean(isFixed) }
  return Object.assign({ ...loaded, ...switches }, ...changes)
}
