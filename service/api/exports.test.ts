// @vitest-environment node
import JSZip from 'jszip'
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import type { ExportJob } from '../../src/api/exports'
import { createClock } from '../clock'
import { newTeacher, sampleTeacher } from '../seeds/default'
import { startServer, type LocalServer } from '../server'
import { callAsTeacher, timeToDraw } from '../testing'
import { startExport } from './exports'
import { findByPhone } from './teachers'

let server: LocalServer
let call: Awaited<ReturnType<typeof callAsTeacher>>
const path = '/user/record/export'

beforeAll(async () => {
  server = await startServer()
  call = await callAsTeacher(server)
})
afterAll(() => server.close())

/**
 * The first page is enough for these tests. The newest job comes first, which the next test relies
 * on when it takes the first entry.
 */
async function listJobs(): Promise<ExportJob[]> {
  return (await call('POST', `${path}/batch/record`, { pageNo: 1, pageSize: 20 })).data.records
}

it('follows a job to its file, which is called like the job', async () => {
  const teacher = findByPhone(server.state, sampleTeacher.phone)!
  // Started directly and not by a call, so that the test decides the content of the file and knows
  // what to expect.
  startExport({ state: server.state, clock: createClock(100) }, teacher, {
    name: '成绩单',
    totalNum: 3,
    make: async () => ({ bytes: Buffer.from('王小明 95'), suffix: 'txt' }),
  })
  // Read straight after the start, while the job is still running: it is listed already, but has
  // no address for its file yet.
  const [job] = await listJobs()
  expect(job).toMatchObject({ name: '成绩单', totalNum: 3, status: 'Exporting', zipUrl: '' })

  const getJob = async () => (await call('GET', `${path}/status/${job.id}`)).data
  // Repeats the request until the expectation holds, since the job finishes in its own time.
  await vi.waitFor(async () => expect(await getJob()).toMatchObject({ status: 'Completed' }))
  const file = await fetch((await getJob()).zipUrl)
  // The name is the job's name with the suffix that make returned. It is percent-encoded because a
  // header cannot carry Chinese characters as they are.
  expect(file.headers.get('content-disposition')).toContain(encodeURIComponent('成绩单.txt'))
  expect(await file.text()).toBe('王小明 95')
})

it('renames and deletes a job, and keeps it from other teachers', async () => {
  const job = (await listJobs()).find(({ status }) => status === 'Completed')!
  const other = await callAsTeacher(server, newTeacher)
  // Another teacher's job gets the same refusal for reading as for deleting. The steps below show
  // that the job is still there for its owner.
  expect((await other('GET', `${path}/status/${job.id}`)).code).toBe(1002)
  expect((await other('DELETE', `${path}/delete/${job.id}`)).code).toBe(1002)

  await call('POST', `${path}/updateName/${job.id}`, { name: '第一单元' })
  expect(await listJobs()).toContainEqual({ ...job, name: '第一单元' })
  await call('DELETE', `${path}/delete/${job.id}`)
  expect((await listJobs()).map(({ id }) => id)).not.toContain(job.id)
  // The address was read before the deletion, so this shows that the file goes with its job.
  expect((await fetch(job.zipUrl)).status).toBe(404)
})

it('has finished exports of every kind to look at, and their files open', timeToDraw, async () => {
  // The first characters of each kind of file. Word and Excel files are ZIP archives, hence the
  // same "PK" three times.
  const beginnings: Record<string, string> = {
    docx: 'PK',
    xlsx: 'PK',
    zip: 'PK',
    pdf: '%PDF',
    mp3: '\xff\xf3',
  }
  const files = new Map<string, Buffer>()
  const readFile = async ({ zipUrl }: ExportJob) => {
    const bytes = await (await fetch(zipUrl)).arrayBuffer()
    // Keyed by suffix, so of several files of one kind only the last one read is checked.
    files.set(zipUrl.split('.').pop()!, Buffer.from(bytes))
  }
  await Promise.all((await listJobs()).filter(({ zipUrl }) => zipUrl).map(readFile))

  for (const [kind, beginning] of Object.entries(beginnings)) {
    // Latin-1 turns each byte into one character, so bytes that are not valid UTF-8 can be
    // compared too.
    expect(files.get(kind)?.toString('latin1', 0, beginning.length)).toBe(beginning)
  }
  const report = (await JSZip.loadAsync(files.get('docx')!)).file('word/document.xml')!
  expect(await report.async('string')).toContain('得分：')
})
