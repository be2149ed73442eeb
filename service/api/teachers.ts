/*
 * Looks teachers up in the state and adds new ones.
 */
import type { State, Teacher } from '../state'

export function findTeacher(state: State, test: (teacher: Teacher) => boolean) {
  return [...state.teachers.values()].find(test)
}

export function findByPhone(state: State, phone: string) {
  return findTeacher(state, (teacher) => teacher.phone === phone)
}

export function addTeacher(state: State, known: Pick<Teacher, 'phone'> & Partial<Teacher>) {
  const nickName = `用户${known.phone.slice(-4)}`
  // Known fields come last and win over the defaults; a phone ending in 0001 gives the name
  // 用户0001.
  const teacher: Teacher = { id: state.newId(), nickName, password: '', ...known }
  state.teachers.set(teacher.id, teacher)
  return teacher
}
