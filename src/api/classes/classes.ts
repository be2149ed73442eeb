import { apiClient } from '@/api/apiClient'
import { creating } from '@/api/creating'
import type { PageRequest, PageResult } from '@/api/paging'
import { appEvents } from '@/platform/appEvents'

/** A class as its signed-in teacher sees it. `classRules.ts` reads what comes under several names. */
export interface ClassRecord {
  id: string
  /** May be empty. */
  name: string
  /** A value of the dictionary "GradeV2Enum". */
  grade: string
  gradeStr: string
  /** With its unit: 3班. */
  classNum: string
  studentNum: number
  /** Any other role than "Creator": a colleague shares the class. */
  role?: string | null
  isCreator?: boolean | null
  /** The code with which colleagues join and parents bind. Lists may lack it. */
  password?: string | null
  classCode?: string | null
  classPassword?: string | null
  /** Colleagues may join with the code. Missing: they may. */
  isAllowJoin?: boolean | null
  /** Pupils choose their name from the roster and cannot add one. Missing: they can. */
  isFixed?: boolean | null
}

export interface NewClass {
  grade: string
  /** May be empty, except together with pupils. */
  name: string
  classNum: string
}

export interface NewClassWithPupils extends NewClass {
  /** Each pupil has a line with the name and, after a space, the number. */
  studentsInfo: string
}

declare module '@/platform/appEvents' {
  interface AppEvents {
    /** A class came, went or changed hands, with all that it was given. */
    classesChanged: void
    /** A class has another name or other pupils, whom all its tasks count. */
    classEdited: void
  }
}

declare module '@/api/calls' {
  interface Calls {
    /** Every class that the teacher created or joined. */
    'POST /user/class/manage/list': { again: 'reads'; reply: ClassRecord[] | null }
    'POST /user/class/manage/classes': {
      again: 'reads'
      body: PageRequest
      reply: PageResult<ClassRecord>
    }
    'GET /user/class/manage/:classId': { reply: ClassRecord }
    'PUT /user/class/manage/:classId': { again: 'same'; body: ClassRecord }
    /** Also deletes its pupils and its homework. Only its creator may. */
    'DELETE /user/class/manage/:classId': { again: 'same' }
    /** The new class's id comes in one of the two places. */
    'POST /user/class/manage/create': {
      again: 'adds'
      body: NewClass
      reply: { id?: string; data?: { id: string } } | null
    }
    'POST /user/class/manage/createAndAddStudent': { again: 'adds'; body: NewClassWithPupils }
    /** For the invitation, which pupils and parents open without an account. */
    'GET /user/class/manage/getTeacherInfo/:classId': { reply: { nickName?: string | null } | null }
  }
}

/** A new teacher may get no list. */
export const getClasses = async () => (await apiClient.post('/user/class/manage/list')) ?? []

export const getClassPage = (page: PageRequest) =>
  apiClient.post('/user/class/manage/classes', page)

export const getClass = (classId: string) =>
  apiClient.get('/user/class/manage/:classId', { classId })

/** Send the whole record: the service replaces what it has. */
export async function saveClass(classId: string, record: ClassRecord) {
  await apiClient.put('/user/class/manage/:classId', { classId }, record)
  appEvents.emit('classEdited')
}

export async function deleteClass(classId: string) {
  await apiClient.delete('/user/class/manage/:classId', { classId })
  appEvents.emit('classesChanged')
}

/** Returns the new class's id. */
export async function createClass(newClass: NewClass) {
  const reply = await creating(
    'classesChanged',
    apiClient.post('/user/class/manage/create', newClass, { ifLost: 'class' }),
  )
  return reply?.id ?? reply?.data?.id
}

export const createClassWithPupils = (newClass: NewClassWithPupils) =>
  creating(
    'classesChanged',
    apiClient.post('/user/class/manage/createAndAddStudent', newClass, { ifLost: 'class' }),
  )

export const getInvitingTeacher = (classId: string) =>
  apiClient.get('/user/class/manage/getTeacherInfo/:classId', { classId }, { keepsSession: true })
