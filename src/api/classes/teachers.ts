import { apiClient } from '@/api/apiClient'
import { appEvents } from '@/platform/appEvents'

/** A teacher of a class. */
export interface ClassTeacherRecord {
  userId: string
  nickName?: string | null
  /** The address of the teacher's picture. */
  avatarImgUrl?: string | null
  /** Any other role than "Creator": a colleague who has joined. */
  role: string
  /** A value of the dictionary "SubjectEnum". */
  subject?: string | null
}

/** What moves when a class is handed over. */
export const HandOverData = {
  /** The class itself with its pupils; always part of it. */
  class: 0,
  /** The class pet and its points. */
  pet: 1,
  homework: 2,
} as const

export type HandOverData = (typeof HandOverData)[keyof typeof HandOverData]

interface HandOver {
  classId: string
  targetUserId: string
  /** In ascending order. */
  dataTypes: HandOverData[]
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/class/teacher/list/:classId': {
      again: 'reads'
      body: object
      reply: ClassTeacherRecord[]
    }
    'POST /user/class/teacher/joinByPassword': {
      again: 'refused'
      body: { password: string; subject: string }
    }
    /** Changes the signed-in teacher's own subject. */
    'PUT /user/class/teacher/subject': { again: 'same'; body: { classId: string; subject: string } }
    /** Removes a colleague, or the signed-in teacher herself. */
    'DELETE /user/class/teacher/:classId/:userId': { again: 'same' }
    'POST /user/class/teacher/transfer': { again: 'refused'; body: HandOver }
  }
}

export const getClassTeachers = (classId: string) =>
  apiClient.post('/user/class/teacher/list/:classId', { classId }, {})

export async function joinClass(password: string, subject: string) {
  await apiClient.post(
    '/user/class/teacher/joinByPassword',
    { password, subject },
    { ifLost: 'reload' },
  )
  appEvents.emit('classesChanged')
}

export const changeOwnSubject = (classId: string, subject: string) =>
  apiClient.put('/user/class/teacher/subject', { classId, subject })

/** Removes a colleague with all that she gave the class, or the signed-in teacher herself. */
export async function removeClassTeacher(classId: string, userId: string) {
  await apiClient.delete('/user/class/teacher/:classId/:userId', { classId, userId })
  appEvents.emit('classesChanged')
}

export async function handOverClass(handOver: HandOver) {
  await apiClient.post('/user/class/teacher/transfer', handOver, { ifLost: 'reload' })
  appEvents.emit('classesChanged')
}
