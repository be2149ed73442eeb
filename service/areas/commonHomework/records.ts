import type { ScoreMode } from '@/api/smartGrading/teacherComments'
import { defineTable } from '@service/core/tables'
import type { PupilAnswer, PupilFile } from '@service/school/simulatedPupils'
import { teachers } from '@service/school/teachers'
import { defineWorks, type Work } from '@service/school/works/works'

/** What a pupil has handed in for homework that the teacher reads. */
export interface CommonWork extends Work, PupilAnswer {
  status: 'Submitted' | 'Commented'
  /** The pictures with what was marked in them, once somebody has. */
  markedFiles?: PupilFile[]
  scoreMode?: ScoreMode
  score?: string
  isExcellent?: boolean
  /** Where replies have the score, the answer and the comments: see toWorkRecord.ts. */
  shape?: 'flat' | 'text'
}

export const commonWorks = defineWorks<CommonWork>()

export interface WorkComment {
  id: string
  workId: string
  teacherId: string
  content: string
  attachFiles: PupilFile[]
  createTime: string
}

/** Those with words or files. A score alone is in the work only. */
export const workComments = defineTable<WorkComment>({
  belongsTo: { workId: commonWorks, teacherId: teachers },
})
