import { askModal, toast } from '@/platform/dialogs'
import { isSame, mergeEdits } from '@/utils/mergeEdits'
import type { Copy } from './useEditDraftCopy'

interface Opened<T> {
  record: T
  origin: string
  /** Where the teacher finds what the form adds. */
  addedTo?: string
  /** Closes the form, so that she can look there. */
  leave: () => unknown
  /** The form was left. */
  closed: Promise<void>
}

/** Whether the copy, and what is stored beside it, is one of this record. */
export const belongsTo = <T>(copy: Copy<T> | undefined, origin: string) =>
  copy !== undefined && (copy.origin === origin || copy.opened !== undefined)

/** What a closed app has left of a form, for the record as it is now; undefined if it isn't to return. */
export async function returnedForm<T>(
  copy: Copy<T>,
  { record, origin, addedTo, closed, leave }: Opened<T>,
): Promise<T | undefined> {
  const { data, isSent } = copy
  if (data === undefined || isSame(data, record)) return undefined
  if (copy.origin === origin) {
    // A record that is as before has not taken the changes; of a new one, only the teacher can tell.
    if (isSent && addedTo && !(await isStillWanted(addedTo, closed, leave))) return undefined
    return data
  }
  const merged = copy.opened ? putInto(record, copy as Required<Copy<T>>) : undefined
  if (merged === undefined) toast(outdatedText(copy))
  return isSame(merged, record) ? undefined : merged
}

/** Undefined where it may have been saved, and changed again since. */
function putInto<T>(record: T, { opened, data, isSent }: Required<Copy<T>>): T | undefined {
  const before: T = JSON.parse(opened)
  const merged = mergeEdits(before, data, record)
  return isSent && !isSame(merged, mergeEdits(before, record, data)) ? undefined : merged
}

const outdatedText = ({ isSent }: Copy<unknown>) =>
  isSent ? '上次的修改可能已经保存，请核对' : '内容已有更新，上次的修改没有恢复，请核对'

const sentText = (place: string) => `上次的内容可能已经提交，请先到${place}查看`

async function isStillWanted(place: string, closed: Promise<void>, leave: () => unknown) {
  const question = {
    title: '请先确认是否已提交',
    content: `${sentText(place)}，没有找到再恢复。`,
    confirmText: '恢复',
    cancelText: '先去查看',
    deleteText: '已提交，删除',
  }
  const answer = await askModal(question, closed)
  if (answer === 'confirmed') return true
  if (answer === 'deleted') return false
  if (answer === 'refused') await leave()
  // The form would write over the copy, so it doesn't open.
  throw { msg: sentText(place) }
}
