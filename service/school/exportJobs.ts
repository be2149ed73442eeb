/*
 * Records exports and takes each from `Exporting` to `Completed`. `startExport` adds the job at
 * once, so it is visible while the file is still being made, then makes the file later, attaches
 * it and notifies the teacher. `addExport` and `finishExport` are those two steps on their own,
 * and must run in that order on the same job.
 */
import type { ExportJob } from '@/api/exports/exports'
import { localTime } from '@service/core/clock'
import type { Context, JobContext } from '@service/core/service'
import type { State } from '@service/core/state'
import { addFile, deleteFile, type StoredFile } from '@service/core/storage'
import { defineTable } from '@service/core/tables'
import { pushToTeacher } from './sessions'
import { teachers, type Teacher } from './teachers'

/** As the app gets it, except that `zipUrl` has no host. */
export interface StoredExportJob extends ExportJob {
  name: string
  teacherId: string
}

export const exportJobs = defineTable<StoredExportJob>({
  belongsTo: { teacherId: teachers },
  // The stored file goes with its job. For a job that is still exporting, `zipUrl` is an empty
  // string.
  onDelete: ({ zipUrl }, state) => deleteFile(state, zipUrl),
})

interface NewExport {
  /** Names the job in the export centre, and the downloaded file. */
  name: string
  totalNum: number
  make(): Promise<{ bytes: Buffer; suffix: string }>
}

/** Makes a file in the background. The teacher finds it in the export centre. */
export function startExport(context: JobContext, teacher: Teacher, { make, ...fields }: NewExport) {
  // `make` has been split off, so the row holds only data.
  const job = addExport(context, teacher, fields)
  context.clock.after(5000, async () => {
    const { bytes, suffix } = await make()
    finishExport(context.state, job, bytes, suffix)
    pushToTeacher(context, teacher.id, {
      title: '导出完成',
      content: `“${job.name}”已导出，请到“我的导出”中下载`,
      payload: '/pages/my/export/index',
    })
  })
}

export function addExport(
  { state, clock }: Context,
  teacher: Teacher,
  fields: Omit<NewExport, 'make'>,
): StoredExportJob {
  return exportJobs(state).add({
    ...fields,
    teacherId: teacher.id,
    createTime: localTime(clock.now()),
    status: 'Exporting',
    zipUrl: '',
  })
}

export function finishExport(
  state: State,
  job: StoredExportJob,
  bytes: StoredFile['bytes'],
  suffix: string,
): StoredExportJob {
  // Changes the job that was passed in. A job named 成绩 with the suffix zip gets a file named
  // 成绩.zip.
  job.zipUrl = addFile(state, { bytes, name: `${job.name}.${suffix}` }, suffix)
  job.status = 'Completed'
  return job
}
