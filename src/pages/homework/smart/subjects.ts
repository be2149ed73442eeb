import { defaultHomeworkTitle } from '@/components/smartGrading/publishing/smartHomeworkForm'
import type { SmartHomeworkDraft } from './homeworkDraft'

export const fixedSubjects = [
  '语文',
  '数学',
  '英语',
  '道德与法治',
  '体育与健康',
  '劳动',
  '物理',
  '化学',
  '生物',
  '历史',
  '政治',
  '地理',
  '音乐',
  '美术',
  '科学',
  '信息',
  '全科',
  '其他',
]

type SubjectFields = Pick<
  SmartHomeworkDraft,
  'currentSubject' | 'subjectList' | 'taskTitle' | 'isHomeworkNameTouched'
>

/** A subject that isn't on the list joins it. */
export function setSubject(form: SubjectFields, subject: string) {
  form.currentSubject = subject
  if (!form.subjectList.includes(subject)) form.subjectList.push(subject)
}

/** The default title follows the subject; a title of the teacher's own stays. */
export function applySubject(form: SubjectFields, subject: string, now: number) {
  const title = defaultHomeworkTitle(form.currentSubject, now)
  setSubject(form, subject)
  if (form.isHomeworkNameTouched && form.taskTitle !== title) return
  form.taskTitle = defaultHomeworkTitle(subject, now)
  form.isHomeworkNameTouched = false
}
