import type { PushMessage } from '@service/core/push'
import type { Service } from '@service/server'
import type { State, Teacher } from '@service/state'

export function findTeacher(state: State, test: (teacher: Teacher) => boolean) {
  return [...state.teachers.values()].find(test)
}

export function findByPhone(state: State, phone: string) {
  return findTeacher(state, (teacher) => teacher.phone === phone)
}

export function addTeacher(state: State, known: Pick<Teacher, 'phone'> & Partial<Teacher>) {
  const nickName = `用户${known.phone.slice(-4)}`
  const teacher: Teacher = { id: state.newId(), nickName, password: '', ...known }
  state.teachers.set(teacher.id, teacher)
  return teacher
}

const ownerFields = ['teacherId', 'creatorId', 'userId']

/**
 * Removes a teacher with the sessions, classes, essays and whatever else is hers: all that is kept
 * under her id, or names her in one of the fields above.
 */
export function removeTeacher(state: State, id: string) {
  const parts = Object.values(state).flatMap((part) =>
    part instanceof Map ? [part] : Object.values(part as object),
  )
  for (const entries of parts.filter((part) => part instanceof Map)) {
    for (const [key, entry] of entries) {
      if (key === id || ownerFields.some((field) => entry[field] === id)) entries.delete(key)
    }
  }
}

/** Reaches every phone on which this teacher was the last to sign in. */
export function pushToTeacher(
  { state, push }: Pick<Service, 'state' | 'push'>,
  teacherId: string,
  message: PushMessage,
) {
  const owners = new Map([...state.sessions.values()].map(({ cid, teacherId }) => [cid, teacherId]))
  for (const [cid, owner] of owners) if (cid && owner === teacherId) push(cid, message)
}
