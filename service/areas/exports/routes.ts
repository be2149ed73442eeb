import type { ExportJob } from '@/api/exports/exports'
import { pushToTeacher } from '@service/school/teachers'
import { localTime } from '@service/core/clock'
import { text } from '@service/core/http/fields'
import { Refusal, route, type TeacherCall } from '@service/core/http/router'
import type { Service } from '@service/server'
import type { State, Teacher } from '@service/state'
import { keepFile, type StoredFile } from '@service/core/storage'
import { pageOf } from '@service/core/paging'

/** As the app sees it, but `zipUrl` has no host. */
export interface KeptExport extends ExportJob {
  teacherId: string
}

interface NewExport {
  /** Names the job in the export centre, and the file on the teacher's computer. */
  name: string
  totalNum: number
  make(): Promise<{ bytes: Buffer; suffix: string }>
}

/** Without `push` the end of the export is not announced. */
type Maker = Pick<Service, 'state' | 'clock'> & Partial<Pick<Service, 'push'>>

/** Makes a file in the background. The teacher finds it in the export centre. */
export function startExport(
  { state, clock, push }: Maker,
  teacher: Teacher,
  { name, totalNum, make }: NewExport,
): void {
  const job = addExport(state, teacher, { name, totalNum, createTime: localTime(clock.now()) })
  clock.after(5000, async () => {
    const { bytes, suffix } = await make()
    finishExport(state, job, bytes, suffix)
    if (!push) return
    pushToTeacher({ state, push }, teacher.id, {
      title: '导出完成',
      content: `“${job.name}”已导出，请到“我的导出”中下载`,
      payload: '/pages/my/export/index',
    })
  })
}

export function addExport(
  state: State,
  { id: teacherId }: Teacher,
  known: Pick<ExportJob, 'name' | 'totalNum' | 'createTime'>,
): KeptExport {
  const job = { ...known, id: state.newId(), teacherId, status: 'Exporting', zipUrl: '' }
  state.exports.set(job.id, job)
  return job
}

export function finishExport(
  state: State,
  job: KeptExport,
  bytes: StoredFile['bytes'],
  suffix: string,
): void {
  job.zipUrl = keepFile(state, { bytes, name: `${job.name}.${suffix}` }, suffix)
  job.status = 'Completed'
}

export const exportRoutes = [
  route('POST', '/user/record/export/batch/record', (call) => {
    const own = [...call.state.exports.values()].filter(
      ({ teacherId }) => teacherId === call.teacher.id,
    )
    const { records, ...page } = pageOf(own.reverse(), call.body)
    return { ...page, records: records.map((job) => show(call, job)) }
  }),

  route('GET', '/user/record/export/status/:id', (call) => show(call, findExport(call))),

  route('POST', '/user/record/export/updateName/:id', (call) => {
    findExport(call).name = text(call.body.name)
  }),

  route('DELETE', '/user/record/export/delete/:id', (call) => {
    const { exports, storage } = call.state
    const { id, zipUrl } = findExport(call)
    exports.delete(id)
    storage.files.delete(zipUrl.replace('/storage/', ''))
  }),
]

function findExport({ state, teacher, params }: TeacherCall): KeptExport {
  const job = state.exports.get(params.id)
  if (job?.teacherId !== teacher.id) throw new Refusal(1002, '导出记录不存在或已被删除')
  return job
}

const show = (
  { origin }: TeacherCall,
  { id, name, status, zipUrl, createTime, totalNum }: KeptExport,
): ExportJob => ({ id, name, status, zipUrl: zipUrl && origin + zipUrl, createTime, totalNum })
