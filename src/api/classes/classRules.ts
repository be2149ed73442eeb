import type { ClassRecord } from './classes'

/** The code to show and to copy; empty when the reply has none. */
export const joinCodeOf = ({ password, classCode }: Partial<ClassRecord>) =>
  password || classCode || ''

/** The code that moving pupils into the class needs; empty when the reply has none. */
export const transferCodeOf = ({ password, classPassword, classCode }: Partial<ClassRecord>) =>
  password || classPassword || classCode || ''

type Role = Pick<ClassRecord, 'role' | 'isCreator'>

/** The role decides where there is one, because it may differ from `isCreator`. */
export const hasCreatorRole = ({ role, isCreator }: Role) =>
  role ? role === 'Creator' : isCreator === true

/** A colleague's class that the teacher has joined. Without either field nobody knows. */
export const isCoTaught = ({ role, isCreator }: Role) =>
  role ? role !== 'Creator' : isCreator === false
