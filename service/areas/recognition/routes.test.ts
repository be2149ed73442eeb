// @vitest-environment node
import { createCanvas, PDFDocument } from '@napi-rs/canvas'
import { expect, it, vi } from 'vitest'
import type { GridPageResult } from '@/api/homework/recognition'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { sampleWordHomework } from '@service/areas/words/samples'
import { storeFile } from '@service/core/storage'
import type { Homework } from '@service/school/homework/homework'
import { startTestService, timeToDraw } from '@service/testing'
import { outcomes, type Outcome } from './runs'

/**
 * The tests share one server and its state, so pupils who get a page in one test are no longer
 * free in a later one. The raised clock speed shortens the wait for a run, which is due 8000
 * milliseconds of the service's clock after its submission.
 */
const { server, call, colleague } = await startTestService({ clockSpeed: 1000 })
const { open, scheduled } = sampleEssayHomework(server)

/**
 * The bytes are plain text and no JPEG, so a step that decodes the picture can't read it. The
 * column test below relies on that.
 */
const photo = () => storeFile(server, Buffer.from('photo'), 'jpg')
const photos = (count: number) => Array.from({ length: count }, photo)

const start = ({ id: homeworkId }: Homework, type: number, addresses: string[]) =>
  call('POST', '/user/homework/grid/submit/batch/v2', {
    answerList: addresses.map((imgUrl) => ({ imgUrl })),
    homeworkId,
    type,
  })
const read = async ({ id }: Homework) =>
  (await call('GET', `/user/homework/grid/detail/${id}`)).data

/**
 * Follows one run from its submission to its result, and checks on the way that it is first seen
 * as "Uploaded".
 */
async function recognise(
  homework: Homework,
  type: number,
  addresses: string[],
  outcome: Outcome = {},
) {
  // The submission reads the outcome at once, so it has to be set before `start`. The default `{}`
  // also clears what an earlier test asked for.
  outcomes(server.state).next = outcome
  // With jobs held, the run can't finish before the read below, which expects "Uploaded".
  const resume = server.clock.holdJobs()
  expect((await start(homework, type, addresses)).code).toBe(200)
  expect((await read(homework)).status).toBe('Uploaded')
  resume()
  await vi.waitFor(async () => expect((await read(homework)).status).not.toBe('Uploaded'), {
    timeout: 60_000,
  })
  return read(homework)
}

/**
 * Handing in shows as pupils leaving this list, so the tests compare it before and after a run.
 */
const pending = async ({ id }: Homework) =>
  (await call('POST', `/user/homework/manage/submitInfo/${id}`, { studentName: '', type: 1 }))
    .data as Array<{ id: string }>

// Of eight pages, the one at index 6 fails and the other seven go to seven different pupils.
it('gives each page to a pupil who has not handed in, except for every seventh', async () => {
  const before = await pending(open)
  const pages = photos(8)
  const run = await recognise(open, 2, pages)
  expect(run).toMatchObject({ type: 2, status: 'Corrected', successNum: 7, failNum: 1 })
  const results: GridPageResult[] = run.imgResultJson
  expect(results.map(({ imgUrl }) => imgUrl)).toEqual(pages)
  expect(results.map(({ status }) => status)).toEqual([1, 1, 1, 1, 1, 1, 0, 1])

  // A failed page has no `studentId`; the empty array drops it, which leaves only the matched
  // pupils.
  const found = results.flatMap(({ studentId }) => studentId ?? [])
  const after = await pending(open)
  expect(after).toHaveLength(before.length - 7)
  for (const { id } of after) expect(found).not.toContain(id)
})

it('takes a page out of the failed ones once the teacher has given it to a pupil', async () => {
  // One page for each status. Only 1 counts as success and only 0 as failure, so five pages give
  // one of each.
  const outcome: Outcome = { status: 'Detected', pages: [0, 1, 2, 3, 4] }
  const run = await recognise(scheduled, 2, photos(5), outcome)
  expect(run).toMatchObject({ status: 'Detected', successNum: 1, failNum: 1 })
  const [failed, matched] = run.imgResultJson
  const waiting = await pending(scheduled)
  // After "Detected", the matched pages still wait for the teacher.
  expect(waiting.map(({ id }) => id)).toContain(matched.studentId)

  // `successNum` counts different pupils, so it reaches 2 only if this pupil isn't the matched
  // one.
  const studentId = waiting.at(-1)!.id
  const path = `/user/homework/grid/updateResult/${scheduled.id}`
  const body = { studentId, imgUrlList: [failed.imgUrl], splitImgUrlList: [] }
  // The colleague goes first with the same body: had her call changed the page, the failure would
  // show only as a wrong code here.
  expect((await colleague('POST', path, body)).code).toBe(1002)
  expect((await call('POST', path, body)).code).toBe(200)
  const corrected = await read(scheduled)
  expect(corrected).toMatchObject({ successNum: 2, failNum: 0 })
  expect(corrected.imgResultJson[0]).toMatchObject({ status: 1, studentId })
})

// Both photos must go to different pupils, since two pages of one pupil would count once.
it.each([
  ['words', 1, sampleWordHomework(server).open],
  ['homework graded by AI', 4, sampleSmartHomework(server).open],
])('also takes in %s', async (_, type, homework) => {
  expect(await recognise(homework, type, photos(2))).toMatchObject({ type, successNum: 2 })
})

it('cuts a PDF into its pages, and sheets into their columns', timeToDraw, async () => {
  const pdf = new PDFDocument()
  for (let page = 0; page < 3; page += 1) {
    pdf.beginPage(300, 400)
    pdf.endPage()
  }
  // One address goes in and three results come out, as each PDF page becomes a stored picture of
  // its own.
  const ofPdf = await recognise(open, 2, [storeFile(server, pdf.close(), 'pdf')])
  expect(ofPdf.imgResultJson).toHaveLength(3)

  const run = await recognise(open, 0, [storeFile(server, twoColumns(), 'jpg'), photo()])
  const [sheet, unreadable]: GridPageResult[] = run.imgResultJson
  expect(sheet.splitImgUrlList).toHaveLength(2)
  // A picture that can't be cut is handed in whole, as its own single part.
  expect(unreadable.splitImgUrlList).toEqual([unreadable.imgUrl])
})

it('refuses a run without pictures, with too many, or for another class', async () => {
  const { id } = open
  expect(await start(open, 2, [])).toMatchObject({ code: 400, msg: '请上传图片' })
  expect((await start(open, 2, ['https://elsewhere.example/a.jpg'])).code).toBe(400)
  // One more than the limit of 100.
  expect((await start(open, 2, photos(101))).code).toBe(400)
  expect((await colleague('GET', `/user/homework/grid/detail/${id}`)).code).toBe(1002)
})

/** A sheet with two columns of writing. */
function twoColumns() {
  const canvas = createCanvas(1600, 1100)
  const context = canvas.getContext('2d')
  // JPEG keeps no transparency, so the paper has to be painted white before the marks.
  context.fillStyle = 'white'
  context.fillRect(0, 0, 1600, 1100)
  context.fillStyle = '#222'
  // The marks span 100 to 728 and 860 to 1488 across, which leaves an empty gutter of 132 pixels
  // between the columns.
  for (const left of [100, 860]) {
    for (let top = 100; top < 1000; top += 40) {
      for (let x = 0; x < 640; x += 32) context.fillRect(left + x, top, 20, 22)
    }
  }
  return canvas.toBuffer('image/jpeg')
}
