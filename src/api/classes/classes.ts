import { apiClient } from '@/api/apiClient'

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
  role: string
  isCreator: boolean
}

export interface NewClass {
  grade: string
  name: string
  classNum: string
  /** One pupil a line: the name, a space, the pupil's number. */
  studentsInfo: string
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/class/manage/list': { reply: ClassRecord[] }
    'POST /user/class/manage/createAndAddStudent': { body: NewClass }
  }
}

export const getClasses = () => apiClient.post('/user/class/manage/list')

export const createClassWithPupils = (newClass: NewClass) =>
  apiClient.post('/user/class/manage/createAndAddStudent', newClass)
