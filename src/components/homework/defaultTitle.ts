import { weekdayOf, type WeekdayName } from './times/timeTexts'

/** 03月07日(周五) */
export function titleDate(now: number, name?: WeekdayName): string {
  const date = new Date(now)
  const [month, day] = [date.getMonth() + 1, date.getDate()].map((part) =>
    String(part).padStart(2, '0'),
  )
  return `${month}月${day}日(${weekdayOf(now, name)})`
}

/** 03月07日(周五)数学任务 */
export const defaultHomeworkTitle = (subject: string, now: number, name?: WeekdayName) =>
  `${titleDate(now, name)}${subject}任务`

export interface TitledForm {
  taskTitle: string
  /** The teacher has typed a title. */
  isHomeworkNameTouched: boolean
  currentSubject: string
  /** It was chosen, or came with a homework or a draft, and no longer follows the teacher's own. */
  isSubjectTouched: boolean
}

/** The default title follows the subject; a title of the teacher's own stays. */
export function applySubject(form: TitledForm, subject: string, now: number) {
  const title = defaultHomeworkTitle(form.currentSubject, now)
  form.currentSubject = subject
  if (form.isHomeworkNameTouched && form.taskTitle !== title) return
  form.taskTitle = defaultHomeworkTitle(subject, now)
  form.isHomeworkNameTouched = false
}

interface Written {
  name: string
  taskRequirement: string
  attachFiles: unknown
  answers: unknown
  uploadAnswerConfig: { questionId?: string }
}

/** What leaving the form of a homework would lose. All else is chosen again with a tap. */
export const workIn = (form: Partial<TitledForm & Written>) => [
  form.isHomeworkNameTouched !== false && form.taskTitle,
  ...[form.name, form.taskRequirement, form.attachFiles, form.answers],
  form.uploadAnswerConfig?.questionId,
]
