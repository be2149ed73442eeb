import type { Identity } from '@/api/account/identity'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'

export interface Teacher {
  id: string
  phone: string
  nickName: string
  /** The path of the teacher's picture. */
  picture?: string
  /** Salt and hash, see passwords.ts; empty until the teacher sets one. */
  password: string
  wechat?: { openId: string; unionId: string }
  appleId?: string
  identity?: Identity
}

export const teachers = defineTable<Teacher>({ belongsTo: 'nobody' })

/** For lookups that depend on the signed-in teacher. Every `TeacherCall` is one. */
export interface TeacherContext {
  state: State
  teacher: Teacher
}

export const findByPhone = (state: State, phone: string) =>
  teachers(state).find((teacher) => teacher.phone === phone)

export function addTeacher(state: State, fields: Pick<Teacher, 'phone'> & Partial<Teacher>) {
  return teachers(state).add({ nickName: `用户${fields.phone.slice(-4)}`, password: '', ...fields })
}
