import { LostReply } from '@/api/failure'
import { askModal, type ModalAnswer } from '@/platform/dialogs'
import { navigateBackOrHome, openPage, relaunch } from '@/platform/pages'

/** What leaving a form doesn't lead to. */
const places: Record<string, () => unknown> = {
  首页: () => relaunch('/pages/index/index'),
  作业列表: () => relaunch('/pages/homework/index'),
  // On top: the steps before the form still have her words.
  题目列表: () => openPage('/pages/index/ZcQuestionPage/index'),
}

interface Question {
  title: string
  content: string
  /** What she does when the service doesn't have it. */
  again: string
  /** Drops what is left of it, where that isn't needed once she has found it. */
  found?: string
  /** Where she can look, as the text calls it. */
  place: string
  /** Leaves the form, which leads to every other place. */
  leave?: () => unknown
  closed?: Promise<void>
}

/**
 * The service may have what the teacher is about to send or take up again, and only she can tell. A
 * hasty tap on the highlighted button doubles nothing. Resolves to whether it isn't there; undefined
 * until she has looked.
 */
export async function askToLook(question: Question): Promise<boolean | undefined> {
  const { title, content, again, found, place, leave = navigateBackOrHome, closed } = question
  const options = {
    title,
    content,
    confirmText: '先去查看',
    cancelText: `没有找到，${again}`,
    deleteText: found,
  }
  const answer: ModalAnswer = await askModal(options, closed)
  if (answer === 'confirmed') await (places[place] ?? leave)()
  return answer === 'refused' || (answer === 'deleted' ? false : undefined)
}

/**
 * Before something is sent again whose reply got lost, changed or not: the service would have it twice.
 * Goes on only when she hasn't found it in its place.
 */
export async function confirmAgain(place: string, closed: Promise<void>, leave?: () => unknown) {
  const isMissing = await askToLook({
    title: '可能已经提交',
    content: `上次提交没有收到回复，请先到${place}查看，以免重复。`,
    again: '再次提交',
    place,
    leave,
    closed,
  })
  if (!isMissing) throw new LostReply()
}
