// @vitest-environment node
import JSZip from 'jszip'
import { expect, it, vi } from 'vitest'
import type { ExportJob } from '@/api/exports/exports'
import { sampleEssayExports } from '@service/areas/essays/exports/samples'
import { sampleDictationExport } from '@service/areas/words/samples'
import { createClock } from '@service/core/clock'
import { startExport } from '@service/school/exportJobs'
import { newTeacher, sampleAccounts } from '@service/school/samples'
import { callAsTeacher, startTestService, timeToDraw } from '@service/testing'

const { server, call } = await startTestService()
const path = '/user/record/export'

/**
 * Asks for far more jobs than the tests create, so that all of them come on one page.
 */
async function listJobs(): Promise<ExportJob[]> {
  return (await call('POST', `${path}/batch/record`, { pageNo: 1, pageSize: 1000 })).data.records
}

it('follows a job to its file, which is named after the job', async () => {
  const { teacher } = sampleAccounts(server)
  let finish = () => {}
  // The job can't finish before the test calls finish, which leaves time to see it as Exporting.
  const written = new Promise<void>((done) => (finish = done))
  startExport({ state: server.state, clock: createClock(100) }, teacher, {
    name: '成绩单',
    totalNum: 3,
    make: () => written.then(() => ({ bytes: Buffer.from('王小明 95'), suffix: 'txt' })),
  })
  // The list has the latest job first, so the one just started is at the top.
  const [job] = await listJobs()
  expect(job).toMatchObject({ name: '成绩单', totalNum: 3, status: 'Exporting', zipUrl: '' })
  finish()

  const getJob = async () => (await call('GET', `${path}/status/${job.id}`)).data
  // The job completes some time after finish, so its status is asked for until it changes.
  await vi.waitFor(async () => expect(await getJob()).toMatchObject({ status: 'Completed' }))
  // The address has to be fetched again, as it was still empty in the job listed above.
  const file = await fetch((await getJob()).zipUrl)
  expect(file.headers.get('content-disposition')).toContain(encodeURIComponent('成绩单.txt'))
  expect(await file.text()).toBe('王小明 95')
})

it('renames and deletes a job, and keeps it from other teachers', async () => {
  // Any finished job will do, but it needs a file, whose address is tried at the end.
  const job = (await listJobs()).find(({ status }) => status === 'Completed')!
  const other = await callAsTeacher(server, newTeacher)
  // Another teacher gets the same answer as for a job that doesn't exist, so nothing tells her
  // that it does.
  expect((await other('GET', `${path}/status/${job.id}`)).code).toBe(1002)
  expect((await other('DELETE', `${path}/delete/${job.id}`)).code).toBe(1002)

  await call('POST', `${path}/updateName/${job.id}`, { name: '第一单元' })
  // Everything but the name must have stayed as it was.
  expect(await listJobs()).toContainEqual({ ...job, name: '第一单元' })
  await call('DELETE', `${path}/delete/${job.id}`)
  expect((await listJobs()).map(({ id }) => id)).not.toContain(job.id)
  // The file has to disappear together with its record.
  expect((await fetch(job.zipUrl)).status).toBe(404)
})

it(
  'has finished exports of every kind to look at, whose files are made when asked for',
  timeToDraw,
  async () => {
    const { word, pdf, scores, zip } = sampleEssayExports(server)
    const ids = [word, pdf, scores, zip, sampleDictationExport(server)].map(({ id }) => id)
    // Filtering keeps the order of the list, latest first, and the kinds below are expected in
    // just that order.
    const jobs = (await listJobs()).filter(({ id }) => ids.includes(id))
    const addresses = jobs.map(({ zipUrl }) => zipUrl)
    const kinds = addresses.map((address) => address.split('.').pop()!)
    expect(kinds).toEqual(['docx', 'pdf', 'xlsx', 'zip', 'mp3'])

    // Finds the address by the position of its kind, since both lists were made from the same
    // jobs.
    const read = async (kind: string) =>
      Buffer.from(await (await fetch(addresses[kinds.indexOf(kind)])).arrayBuffer())
    // Word and Excel files are zip archives of XML parts, so JSZip opens both.
    const openOffice = async (file: Buffer, part: string) =>
      (await JSZip.loadAsync(file)).file(part)!.async('nodebuffer')
    const reports = await JSZip.loadAsync(await read('zip'))
    const [report] = Object.values(reports.files)
    const text = await openOffice(await report.async('nodebuffer'), 'word/document.xml')
    // What stands before the first underscore of the file's name must also appear in the report,
    // which shows that name and content belong together.
    expect(String(text)).toContain(report.name.split('_')[0])
    expect(String(await openOffice(await read('xlsx'), 'xl/workbook.xml'))).toContain('成绩')
    // An MP3 frame begins with eleven set bits, as FF F3 does, so the file starts with sound.
    expect((await read('mp3')).readUInt16BE()).toBe(0xfff3)
  },
)
