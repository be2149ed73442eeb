// @vitest-environment node
import JSZip from 'jszip'
import { expect, it, vi } from 'vitest'
import type { ExportJob } from '@/api/exports/exports'
import type { ExportItem } from '@/api/preferences/exportConfigs'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework, sampleEssays } from '@service/areas/essays/samples'
import { sampleSmartBatches } from '@service/areas/smartHomework/samples'
import { sampleWordBatches } from '@service/areas/words/samples'
import { localTime } from '@service/core/clock'
import { pupils } from '@service/school/classes'
import { sampleAccounts } from '@service/school/samples'
import { chosenWorks } from '@service/school/works/workExports'
import { worksIn } from '@service/school/works/works'
import { startTestService, timeToDraw } from '@service/testing'

/**
 * The arguments of call as a tuple, so that a request can be kept in a list or handed on and then
 * spread.
 */
type Request = [method: string, path: string, body?: unknown]

const { server, call, colleague } = await startTestService({ clockSpeed: 100 })

const exports = '/user/record/export'

/** The file of the export that the request starts. */
const exported = async (...request: Request) => (await exportedJob(...request)).file

/**
 * Starts an export, waits until it is completed and downloads its file. It takes the latest job
 * for its own, so these tests must run one after another.
 */
async function exportedJob(...request: Request) {
  // A refused request has to fail here. Otherwise the loop below could find an older job that is
  // completed and return the wrong file.
  expect(await call(...request)).toMatchObject({ code: 200 })
  const listed = { pageNo: 1, pageSize: 1 }
  const { name, zipUrl } = await vi.waitFor(async () => {
    const { data } = await call('POST', `${exports}/batch/record`, listed)
    const [job]: ExportJob[] = data.records
    // Throws as long as the job is under way, which makes waitFor ask again.
    expect(job.status).toBe('Completed')
    return job
  }, timeToDraw)
  return { name, file: Buffer.from(await (await fetch(zipUrl)).arrayBuffer()) }
}

it('puts all graded works of a batch into one document', timeToDraw, async () => {
  const { batchId } = sampleEssays(server).busRide
  const { files } = await JSZip.loadAsync(await exported('GET', `${exports}/batch/v2/${batchId}`))
  const text = await files['word/document.xml'].async('string')
  // Every work of this batch is expected to be graded, since the comment of each is looked up.
  for (const { name, correctResult } of worksIn(server.state, essays, { batchId })) {
    expect(text).toContain(name)
    expect(text).toContain(correctResult!.overallComment)
  }
})

it(
  'arranges a batch as the teacher prefers, with the parts that she wants',
  timeToDraw,
  async () => {
    // Kept so that the teacher's own settings can be put back.
    const { data: original } = await call('GET', '/user/config/export/v3')
    // Relies on the overall comment and the writing checks being the first two items, in this
    // order.
    const [comment, checks, ...others]: ExportItem[] = original.exportItemList
    // Swaps the first two items and turns off all the others, so that both order and choice can be
    // seen in the file.
    await call('POST', '/user/config/export/v3', {
      ...original,
      exportSortType: 2,
      exportNameStyle: 1,
      exportFileStyle: 0,
      reportTitle: false,
      scoreStyle: 0,
      exportItemList: [checks, comment, ...others.map((item) => ({ ...item, enable: false }))],
    })
    const homeworkId = sampleEssayHomework(server).open.id
    const { name, file: zip } = await exportedJob('GET', `${exports}/export/v2/${homeworkId}`)
    // The title of the homework, the class and the kind of report, joined by underscores.
    expect(name).toBe('一件难忘的事_向日葵中队-四年级2班_作文批改报告')
    const archive = await JSZip.loadAsync(zip)
    // The other tests use the same teacher, so her settings are restored, but only once the file
    // has been made with the changed ones.
    await call('POST', '/user/config/export/v3', original)

    const works = worksIn(server.state, essays, { homeworkId })
    // The number comes from the class roster, by way of the work's pupilId.
    const numberOf = ({ pupilId }: { pupilId?: string }) =>
      pupils(server.state).get(pupilId)!.studentNo
    // toSorted makes a new list, and the Chinese locale sets the order of the names.
    const byName = works.toSorted((a, b) => a.name.localeCompare(b.name, 'zh-CN'))
    // toEqual compares the order too, so the files must lie in the archive sorted by name.
    expect(Object.keys(archive.files)).toEqual(
      byName.map((work) => `${numberOf(work)}_${work.name}_《一件难忘的事》.docx`),
    )

    const [file] = Object.values(archive.files)
    const report = await JSZip.loadAsync(await file.async('nodebuffer'))
    const xml = await report.file('word/document.xml')!.async('string')
    const headings = ['作文批改报告', '得分', '评级', '写作检测', '老师总评', '详细点评']
    // The angle brackets match only a heading that is the whole text of its element, not the same
    // word within a sentence. A missing one gives -1.
    const places = headings.map((heading) => xml.indexOf(`>${heading}<`))
    // The title, the score and the detailed comments are gone, while the rating, the checks and
    // the overall comment remain.
    expect(places.map((place) => place >= 0)).toEqual([false, false, true, true, true, false])
    // The checks now stand before the overall comment, as the swapped list asks.
    expect(places[3]).toBeLessThan(places[4])
  },
)

it("exports a day's essays with those of the classes", () => {
  const [essay] = worksIn(server.state, essays, { homeworkId: sampleEssayHomework(server).open.id })
  const { createTime } = essay
  // Moves the essay to today for a moment, by the service's clock and not the computer's.
  essay.createTime = localTime(server.clock.now())
  // chosenWorks is called directly, so the server's state and a teacher take the place of a
  // request.
  const context = { ...server, teacher: sampleAccounts(server).teacher }
  expect(chosenWorks(context, essays, { duration: 'Today', ids: [] })).toContain(essay)
  // The essay belongs to the state that all these tests share, so its date is put back.
  essay.createTime = createTime
})

it('writes the polished versions on squared paper', timeToDraw, async () => {
  // The polish route counts its kinds from 3, so 5 asks for the third.
  const body = { batchId: sampleEssays(server).busRide.batchId, type: 5 }
  const { files } = await JSZip.loadAsync(await exported('POST', `${exports}/batch/polish`, body))
  // Word keeps its pictures in this folder. The last dot asks for at least one more character,
  // which leaves out the entry of the folder itself.
  const sheets = Object.keys(files).filter((name) => /^word\/media\/./.test(name))
  expect(sheets.length).toBeGreaterThanOrEqual(2)
})

it('prints the exercises that the teacher picked', timeToDraw, async () => {
  const ids = sampleWordBatches(server).graded.works.map(({ id }) => id)
  // Two of the graded works, given by id, so their dates don't matter.
  const body = { duration: 'Custom', ids: ids.slice(0, 2) }
  const pdf = await exported('POST', '/user/zc/v2/export/batchByIds', body)
  // Latin-1 reads each byte as one character, which suits the start of a binary file.
  expect(pdf.toString('latin1', 0, 5)).toBe('%PDF-')
})

it('has nothing to export of an empty day, or of a colleague', async () => {
  const { batchId } = sampleEssays(server).busRide
  const smart = { batchId: sampleSmartBatches(server).unscored.id }
  // An essay of the first teacher, which the colleague asks for by its id below.
  const [{ id }] = worksIn(server.state, essays, { batchId })
  // One request for a day without essays, several for works of the first teacher by id, batch or
  // homework, and a last one that names no group at all.
  const requests: Request[] = [
    ['POST', `${exports}/batch/exec/v2`, { duration: 'Today', ids: [], homeworkId: null }],
    ['POST', `${exports}/batch/pdf`, { duration: 'Custom', ids: [id], homeworkId: null }],
    ['GET', `${exports}/pdfByBatchId/${batchId}`],
    ['GET', `${exports}/export/v2/${sampleEssayHomework(server).open.id}`],
    ['POST', '/user/smartGrading/export/word/batch', smart],
    ['POST', '/user/smartGrading/export/pdf/batch', {}],
  ]
  // Each must be refused with the same code, and none may start a job with an empty file.
  for (const request of requests) expect((await colleague(...request)).code).toBe(1002)
})
