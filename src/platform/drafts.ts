import { askModal } from './dialogs'
import { isStorageLasting, storedNames, userKey, type StorageKey } from './storage'

/**
 * A user's key for work that is not sent or saved yet. When it cannot be stored, the user is told
 * once, and the value stored before stays.
 */
export function draftKey<T>(name: string): StorageKey<T> {
  const key = userKey<T>(name)
  /** Tells drafts from the user's other values. */
  const mark = userKey<true>(markPrefix + name)
  return {
    ...key,
    set(value) {
      const isStored = key.set(value)
      if (isStored) mark.set(true)
      if (!isStored || !isStorageLasting()) warnOfLostDrafts()
      return isStored
    },
    remove() {
      key.remove()
      mark.remove()
    },
  }
}

const markPrefix = 'draft:'
/** Whether there is unsent work, which the next teacher's sign-in deletes. */
export const hasDrafts = () => storedNames(markPrefix).length > 0

export const lossWarning = { isGiven: false }

/** Says once that unsent work will not survive a closed app. */
export function warnOfLostDrafts() {
  if (lossWarning.isGiven) return
  lossWarning.isGiven = true
  void askModal({
    title: '未完成的内容无法保留',
    content: '手机空间已满，或浏览器不允许保存。请在关闭应用前提交或保存，以免内容丢失。',
    confirmText: '知道啦',
    showCancel: false,
  })
}
