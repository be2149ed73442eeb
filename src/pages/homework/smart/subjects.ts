/*
 * Holds the subjects on offer and changes the subject of a form in place.
 */
import { applySubject, type TitledForm } from '@/components/homework/defaultTitle'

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

interface SubjectFields extends TitledForm {
  subjectList: string[]
}

/** A subject that isn't on the list joins it. */
export function setSubject(form: SubjectFields, subject: string) {
  form.currentSubject = subject
  form.isSubjectTouched = true
  if (!form.subjectList.includes(subject)) form.subjectList.push(subject)
}

/**
 * Unlike `setSubject` alone, this may also renew the title: "03月07日(周五)语文任务" becomes
 * "03月07日(周五)数学任务", while a title of her own stays.
 */
export function chooseSubject(form: SubjectFields, subject: string, now: number) {
  applySubject(form, subject, now)
  setSubject(form, subject)
}
