import { toast } from '@/platform/dialogs'
import { isSame, mergeEdits } from '@/utils/mergeEdits'
import { askToLook } from './askToLook'
import type { Copy } from './useEditDraftCopy'

interface Opened<T> {
  record: T
  origin: string
  /** Where the teacher finds what the form adds. */
  addedTo?: string
  leave?: () => unknown
  /** The form was left. */
  closed: Promise<void>
}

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
    toast(restoredText)
    return data
  }
  const opened: T | undefined = copy.opened && JSON.parse(copy.opened)
  const merged = opened && mergeEdits(opened, data, record)
  if (isSame(merged, record)) return undefined
  const isContested = !opened || !isSame(merged, mergeEdits(opened, record, data))
  const checkedText = `${restoredText}，内容已有更新，请核对`
  // It may have been saved, and changed again since: only what she wrote after that is surely missing.
  if (isContested && (isSent || !opened)) {
    const later = copy.sent && mergeEdits(JSON.parse(copy.sent), data, record)
    const isMissing = later && !isSame(later, record)
    toast(isMissing ? checkedText : outdatedText(copy))
    return isMissing ? later : undefined
  }
  toast(isContested ? checkedText : restoredText)
  return merged
}

const restoredText = '已恢复上次没有保存的修改'

const outdatedText = ({ isSent }: Copy<unknown>) =>
  isSent ? '上次的修改可能已经保存，请核对' : '内容已有更新，上次的修改没有恢复，请核对'

async function isStillWanted(place: string, closed: Promise<void>, leave?: () => unknown) {
  const msg = `上次的内容可能已经提交，请先到${place}查看`
  const isMissing = await askToLook({
    title: '请先确认是否已提交',
    content: `${msg}，没有找到再恢复。`,
    again: '恢复',
    found: '已提交，不用恢复',
    place,
    leave,
    closed,
  })
  // The form would write over the copy, so it doesn't open.
  if (isMissing === undefined) throw { msg }
  return isMissing
}
