/*
 * Takes in pictures of pupils' work and reports whose they are. A submission is checked, stored as
 * an "Uploaded" run and finished later by a job on the service's clock, so the detail route shows
 * the run in both states. The update route then assigns pages by hand. The three routes share the
 * table of runs, keyed by homework, and look the homework up through `find` before they touch a
 * run.
 */
import type { AnswerImage } from '@/api/essays/essays'
import type { RunType } from '@/api/homework/recognition'
import { gradedKinds, intakeOf } from '@service/areas/classHomework/intakes'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { pictures } from '@service/core/pictures/background'
import { addFile, readStored } from '@service/core/storage'
import { findHomework } from '@service/school/homework/homework'
import { route, type TeacherCall } from '@service/school/route'
import { findPupil } from '@service/school/works/intake'
import { findPage, pageFrom } from '@service/school/works/pages'
import { finishRun } from './recognise'
import { outcomes, pageStatus, recognitionRuns, runType, toResult, type StoredRun } from './runs'

const maxPages = 100
/** Milliseconds of the service's clock. */
const recognitionTime = 8000

export const recognitionRoutes = [
  route('POST', '/user/homework/grid/submit/batch/v2', async (call) => {
    const { state, clock, body } = call
    const homework = find(call, text(body.homeworkId))
    const type = Number(body.type) as RunType
    // A missing type becomes NaN and is refused like 3, which no run type has.
    if (!Object.values(runType).includes(type)) throw new Refusal(400, '不支持该类型')
    // Pages count as failed until the job decides otherwise.
    const pages = (await readPages(call, body.answerList)).map((page) => ({
      ...page,
      status: pageStatus.failed,
      handedIn: [],
    }))
    const run: StoredRun = { homeworkId: homework.id, type, status: 'Uploaded', pages }
    // Keyed by homework, so a new submission takes the place of the earlier run.
    recognitionRuns(state).set(homework.id, run)
    // Read now and not inside the job, so an outcome set later doesn't reach this run.
    const outcome = outcomes(state).next
    clock.after(recognitionTime, () => finishRun(call, intakeOf(homework), homework, run, outcome))
  }),

  route('GET', '/user/homework/grid/detail/:homeworkId', (call) => {
    const run = recognitionRuns(call.state).get(find(call, call.params.homeworkId).id)
    return run ? toResult(call, run) : null
  }),

  /** The works themselves are handed in before, by the call for one pupil. */
  route('POST', '/user/homework/grid/updateResult/:homeworkId', (call) => {
    const { state, urlOf, body } = call
    const homework = find(call, call.params.homeworkId)
    const run = recognitionRuns(state).get(homework.id)
    if (!run) throw new Refusal(1002, '识别记录不存在')
    const given = listOf(body.imgUrlList).map(text)
    const columns = listOf(body.splitImgUrlList).map((imgUrl) => ({ imgUrl: text(imgUrl) }))
    const pupil = findPupil(call, homework, body.studentId)
    // Stored addresses go through `urlOf` first, because the app sends back the ones that
    // `toResult` gave it. Addresses outside the run are ignored.
    const assigned = run.pages.filter(({ imgUrl }) => given.includes(urlOf(imgUrl)))
    // With two pages and two columns, the first page gets both columns and the second none;
    // without columns, each page stands for itself.
    assigned.forEach((page, index) => {
      page.status = pageStatus.matched
      page.pupilId = pupil.id
      // The request doesn't say which column is of which page.
      if (!columns.length) page.handedIn = [page]
      else
        page.handedIn = index ? [] : columns.flatMap(({ imgUrl }) => findPage(call, imgUrl) ?? [])
    })
  }),
]

const find = (call: TeacherCall, id: string) => findHomework(call, id, gradedKinds)

/** The uploaded photos, or the pages of the one PDF. */
async function readPages(call: TeacherCall, answerList: unknown): Promise<AnswerImage[]> {
  const addresses = listOf(answerList).map((entry) => text(fieldsOf<AnswerImage>(entry).imgUrl))
  if (!addresses.length) throw new Refusal(400, '请上传图片')
  // Only the first address decides: if it is a PDF, the others aren't read.
  const document = addresses[0].endsWith('.pdf') && (await readStored(call.state, addresses[0]))
  const pages = document
    ? (await pictures.drawPages(document.bytes)).map((bytes) =>
        pageFrom(call.state, addFile(call.state, { bytes }, 'jpg')),
      )
    : addresses.map((address) => findPage(call, address))
  // Checked after the cutting, so a single PDF of 101 pages is refused too.
  if (pages.length > maxPages) throw new Refusal(400, `单次最多识别${maxPages}张图片`)
  return pages.map((page) => {
    // One unknown picture refuses the whole submission, before a run is stored.
    if (!page) throw new Refusal(400, '图片无法读取，请重新上传')
    return page
  })
}
