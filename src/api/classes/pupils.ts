import { apiClient, unwrap } from '@/api/apiClient'
import { isReplyLost } from '@/api/failure'
import { tellLost } from '@/api/sendOnce'
import { appEvents } from '@/platform/appEvents'
import { upload } from '@/platform/http'
import { useUserStore } from '@/stores/modules/user'

/** A pupil on the roster of a class. */
export interface StudentRecord {
  id: string
  name: string
  studentNo?: string | null
  /** Some records have these in the place of those above. */
  studentId?: string | null
  studentName?: string | null
  no?: string | null
  /** At least one parent has bound an account to the pupil. */
  isBindUser?: boolean | null
  parentCount?: number | null
}

/** A parent's account that is bound to a pupil. */
export interface StudentParentRecord {
  userId: string
  avatar?: string | null
  /** What the parent is to the pupil: 妈妈. */
  identityName?: string | null
  nickName?: string | null
  phone?: string | null
  /** Bound before all the others. */
  isOwner?: boolean | null
  /** Local: 2026-03-05 08:00:00. */
  bindTime?: string | null
}

/** What the service made of an uploaded spreadsheet. */
export interface RosterImportResult {
  successCount: number
  failCount: number
  details: ImportedRow[]
}

export interface ImportedRow {
  /** As the spreadsheet counts its rows. */
  rowIndex: number
  /** The pupil's name and number. */
  keyStr?: string | null
  isSuccess?: boolean | null
  reason?: string | null
}

export interface PupilTransfer {
  studentIds: string[]
  targetClassId: string
  /** The join code of that class. */
  targetClassPassword: string
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/class/student/list/:classId': {
      again: 'reads'
      body: { studentName?: string }
      reply: StudentRecord[]
    }
    'POST /user/class/student/addStudent/:classId': {
      again: 'adds'
      body: { id: ''; name: string; studentNo: string }
    }
    'PUT /user/class/student/:studentId': { again: 'same'; body: StudentRecord }
    'DELETE /user/class/student/:studentId': { again: 'same' }
    /** False: nobody was deleted. */
    'DELETE /user/class/student/batchDelete': {
      again: 'same'
      body: { studentIds: string[]; classId: string }
      reply: unknown
    }
    'POST /user/class/student/addStudentBatch/:classId': {
      again: 'adds'
      body: { studentsInfo: string }
    }
    /** A multipart form with the spreadsheet as its `file`. */
    'POST /user/class/student/addStudentByExcel/:classId': {
      again: 'refused'
      reply: RosterImportResult
    }
    'GET /user/class/student/export/qrcode/:classId': { reply: string | null }
    'POST /user/class/student/transferClass': { again: 'adds'; body: PupilTransfer }
    'POST /user/class/student/parents/:studentId': { again: 'reads'; reply: StudentParentRecord[] }
    'POST /user/class/student/removeParent/:studentId/:userId': { again: 'same' }
    /** False: the pupil is still bound. */
    'POST /user/class/student/unbindStudent/:studentId': { again: 'same'; reply: unknown }
  }
}

export const getPupils = (classId: string) =>
  apiClient.post('/user/class/student/list/:classId', { classId }, { studentName: '' })

async function editRoster<Reply>(request: Promise<Reply>): Promise<Reply> {
  const reply = await request
  appEvents.emit('classEdited')
  return reply
}

export const addPupil = (classId: string, pupil: { name: string; studentNo: string }) =>
  editRoster(
    apiClient.post(
      '/user/class/student/addStudent/:classId',
      { classId },
      { id: '', ...pupil },
      { ifLost: 'pupil' },
    ),
  )

export const updatePupil = (pupil: StudentRecord) =>
  apiClient.put('/user/class/student/:studentId', { studentId: pupil.id }, pupil)

export const deletePupil = (studentId: string) =>
  editRoster(apiClient.delete('/user/class/student/:studentId', { studentId }))

export const deletePupils = (classId: string, studentIds: string[]) =>
  editRoster(apiClient.delete('/user/class/student/batchDelete', { data: { studentIds, classId } }))

/** `studentsInfo`: each pupil has a line with the name and, after a space, the number. */
export const addPupils = (classId: string, studentsInfo: string) =>
  editRoster(
    apiClient.post(
      '/user/class/student/addStudentBatch/:classId',
      { classId },
      { studentsInfo },
      { ifLost: 'pupil' },
    ),
  )

/** Rejects with the envelope of a refusal, and with a `RequestError` when it was never sent. */
export async function importRoster(classId: string, file: File): Promise<RosterImportResult> {
  const url = `${apiClient.baseUrl}user/class/student/addStudentByExcel/${encodeURIComponent(classId)}`
  const headers = { token: useUserStore().token }
  const reply = editRoster(
    upload({ url, file, headers }).then(({ body }) => unwrap(JSON.parse(body))),
  )
  const result = (await reply.catch((error) => {
    throw isReplyLost(error) ? tellLost('pupil') : error
  })) as Partial<RosterImportResult> | null
  if (!result || !Object.keys(result).length) throw new Error('The reply has no result')
  const { successCount, failCount, details } = result
  return { successCount: successCount ?? 0, failCount: failCount ?? 0, details: details ?? [] }
}

/** A sheet to print, as Base64 text: a PDF with the QR code of each pupil. */
export const getPupilCodes = (classId: string) =>
  apiClient.get('/user/class/student/export/qrcode/:classId', { classId })

export const transferPupils = (transfer: PupilTransfer) =>
  editRoster(apiClient.post('/user/class/student/transferClass', transfer, { ifLost: 'transfer' }))

export const getParents = (studentId: string) =>
  apiClient.post('/user/class/student/parents/:studentId', { studentId })

export const removeParent = (studentId: string, userId: string) =>
  apiClient.post(
    '/user/class/student/removeParent/:studentId/:userId',
    { studentId, userId },
    undefined,
    { ifLost: 'reload' },
  )

export const unbindPupil = (studentId: string) =>
  apiClient.post('/user/class/student/unbindStudent/:studentId', { studentId }, undefined, {
    ifLost: 'reload',
  })
