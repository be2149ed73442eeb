import { hashPassword } from '../passwords'
import type { State } from '../state'

export const sampleTeacher = { phone: '13800000001', password: 'gradwyn123', nickName: '陈晓雨' }
/** Has never chosen what she teaches. */
export const newTeacher = { phone: '13800000002', password: 'gradwyn123', nickName: '林静' }

export function fillDefault(state: State) {
  addTeacher(state, sampleTeacher).identity = {
    stage: 'PRIMARY',
    subject: 'Chinese',
    role: 'TEACHER',
  }
  addTeacher(state, newTeacher)
}

function addTeacher(state: State, { phone, password, nickName }: typeof sampleTeacher) {
  const teacher = { id: state.newId(), phone, nickName, password: hashPassword(password) }
  state.teachers.set(teacher.id, teacher)
  return state.teachers.get(teacher.id)!
}
