/*
 * Lets a teacher list, follow, rename and delete her export jobs. The routes for a single job go
 * through findJob, which refuses the jobs of others, and what is sent back passes through
 * toRecord, which leaves out the owner.
 */
import type { ExportJob } from '@/api/exports/exports'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { latestFirst, pageOf } from '@service/core/paging'
import { exportJobs, type StoredExportJob } from '@service/school/exportJobs'
import { route, type TeacherCall } from '@service/school/route'
import type { TeacherContext } from '@service/school/teachers'

/** The export centre. Other areas start its jobs, with `startExport`. */
export const exportRoutes = [
  route('POST', '/user/record/export/batch/record', (call) => {
    const own = exportJobs(call.state).filter(({ teacherId }) => teacherId === call.teacher.id)
    // Sorted before it is cut into pages, or each page would be in order only within itself.
    const { records, ...page } = pageOf(own.sort(latestFirst), call.body)
    return { ...page, records: records.map((job) => toRecord(call, job)) }
  }),

  route('GET', '/user/record/export/status/:id', (call) =>
    toRecord(call, findJob(call, call.params.id)),
  ),

  route('POST', '/user/record/export/updateName/:id', (call) => {
    // Changes the stored job itself, so there is nothing to save afterwards.
    findJob(call, call.params.id).name = text(call.body.name)
  }),

  route('DELETE', '/user/record/export/delete/:id', (call) => {
    exportJobs(call.state).delete(findJob(call, call.params.id).id)
  }),
]

function findJob({ state, teacher }: TeacherContext, id: string): StoredExportJob {
  const job = exportJobs(state).get(id)
  // A missing job gives undefined here, so it gets the same refusal as a job of another teacher.
  if (job?.teacherId !== teacher.id) throw new Refusal(1002, '导出记录不存在或已被删除')
  return job
}

function toRecord({ urlOf }: TeacherCall, job: StoredExportJob): ExportJob {
  const { id, name, status, zipUrl, createTime, totalNum } = job
  return {
    id,
    name: name || null,
    status,
    zipUrl: zipUrl && urlOf(zipUrl),
    createTime,
    totalNum,
  }
}
