// @vitest-environment node
import { createCanvas, loadImage } from '@napi-rs/canvas'
import { expect, it, vi } from 'vitest'
import { pupilsOf } from '@service/school/classes'
import { usedGradings } from '@service/school/quota'
import { sampleClasses } from '@service/school/samples'
import { startTestService, timeToDraw } from '@service/testing'
import { sampleCardExams } from './samples'
import { drawPage } from './testCards'

/**
 * At 50 times the speed, the four grading steps of 2.5 seconds pass in about 200 ms, and the
 * minute after which a parent may have read a result in 1.2 seconds.
 */
const { server, call, colleague } = await startTestService({ clockSpeed: 50 })
const { midterm } = sampleCardExams(server)
const { sunflowers, poplars } = sampleClasses(server)

const tokenOf = async (caller: typeof call) =>
  (await caller('POST', '/user/auth/fc/jwt/token', {})).data as string
const token = await tokenOf(call)

async function ask(path: string, body?: object, as = token) {
  const reply = await fetch(server.urlOf(`/answer-sheet-exam/api/answer-card${path}`), {
    method: body ? 'POST' : 'GET',
    headers: { token: as, 'content-type': 'application/json' },
    body: body && JSON.stringify(body),
  })
  // Ids can come as bare numbers of 16 to 19 digits. JSON.parse would round those above 2^53,
  // which has 16 digits itself, so they are put in quotes first.
  const text = (await reply.text()).replace(/(?<=[:[,])(\d{16,19})(?=[,\]}])/g, '"$1"')
  return { status: reply.status, body: JSON.parse(text) }
}

const resultsPath = `/exam-configs/${midterm.id}/scan-results`
const publishPath = `/exam-configs/${midterm.id}/parent-publish`

/**
 * Draws the page at 700 by 990 around the centre of a square photo, after `turns` quarter turns
 * clockwise. The long side leaves 55 pixels free at both ends, so no turn cuts the card off.
 */
async function photograph(page: number, pupil: { studentNo?: string }, turns = 0) {
  const card = await loadImage(await drawPage(midterm, page, pupil))
  const photo = createCanvas(1100, 1100)
  const pen = photo.getContext('2d')
  pen.translate(550, 550)
  pen.rotate((turns * Math.PI) / 2)
  pen.drawImage(card, -350, -495, 700, 990)
  return photo.toDataURL('image/jpeg', 0.8)
}

/**
 * Submits a card of two pages and waits until it is graded. A different `second` pupil puts two
 * student numbers on one card.
 */
async function submit(pupil: { studentNo?: string }, classId?: string, second = pupil) {
  const imageUrls = [await photograph(1, pupil), await photograph(2, second)]
  const { body } = await ask('/submissions', {
    examConfigId: midterm.id,
    imageUrls,
    pageNos: [1, 2],
    classId,
  })
  // The list alternates between two forms of a record, so the id may stand under either name.
  const find = async () => {
    const { records } = (await ask(resultsPath)).body
    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    return records.find((record: any) =>
      [record.scanResultId, record.submissionId].includes(body.scanResultId),
    )
  }
  expect(await find()).toMatchObject({ status: expect.stringMatching(/^scan_/) })
  // waitFor calls this again for as long as the expectation throws, up to 20 seconds.
  return vi.waitFor(async () => {
    const record = await find()
    expect(record.status).toBe('success')
    return record
  }, 20_000)
}

it('tells which page a photo shows, and how it is turned', timeToDraw, async () => {
  const preview = async (imageUrl: string) =>
    (await ask('/submissions/page-preview', { examConfigId: midterm.id, imageUrl })).body
  expect(await preview(await photograph(2, {}, 1))).toEqual({ pageNo: 2, orientationAngle: 90 })
  const table = createCanvas(90, 90).toDataURL('image/jpeg')
  // A photo without a card still gets an angle, but no page number.
  expect(await preview(table)).toEqual({ orientationAngle: 0 })
  // Another teacher gets the same 404 as for an exam that doesn't exist.
  expect((await ask(resultsPath, undefined, await tokenOf(colleague))).status).toBe(404)
})

it(
  'files a card, and sends it to the parents once its class is published',
  timeToDraw,
  async () => {
    const classId = sunflowers.id
    // Published before the card is submitted, so that the card has to go out by itself once it is
    // graded.
    const { data } = (await ask(publishPath, { classId, visibleConfig: { totalScore: true } })).body
    expect(data).toMatchObject({
      published: true,
      visibleConfig: { totalScore: true, comments: false },
    })

    // This number is only on the roster of the other class.
    const pupil = pupilsOf(server.state, classId)[39]
    const { result } = await submit(pupil, poplars.id)
    // All 20 questions of the midterm, 12 and 8 at 5 points each, are right.
    expect(result ?? {}).toMatchObject({ summary: { score: 100, totalScore: 100 } })
    const stranger = await submit({ studentNo: '99' }, classId)
    expect(stranger.result.studentId ?? stranger.studentId ?? null).toBeNull()
    const stateOf = async (name: string) => {
      const { submissions } = (await ask(`${publishPath}?classId=${classId}`)).body.data
      return submissions.find(({ studentName }: { studentName: string }) => studentName === name)
        ?.state
    }
    // On a busy machine, its parents have seen it already.
    const sent = /^(published|viewed)$/
    expect(await stateOf(pupil.name)).toMatch(sent)

    const chosen = pupilsOf(server.state, classId)[30]
    const id = stranger.scanResultId ?? stranger.submissionId
    // Assigning gives the card a pupil and a class, and with these it becomes ready and goes out
    // at once.
    await ask(`/submissions/${id}/assign-student`, { studentId: chosen.id })
    expect(await stateOf(chosen.name)).toMatch(sent)
    const reminded = await call('POST', `/user/exam/remind/${midterm.id}/${classId}`, {})
    // Not an exact number: the sample cards went out as well, and those with an even student
    // number stop counting once they are viewed.
    expect(reminded.data.targetCount).toBeGreaterThan(1)
    await ask(`${publishPath}/revoke`, { classId })
    expect(await stateOf(chosen.name)).toBe('ready')
  },
)

it('leaves a card unassigned that may be of several pupils', timeToDraw, async () => {
  const [first, other] = pupilsOf(server.state, sunflowers.id)
  const namesakes = pupilsOf(server.state, poplars.id).filter(
    ({ studentNo }) => studentNo === first.studentNo,
  )
  expect(namesakes).toHaveLength(1)
  // The first names no class, so both namesakes match. The second carries two numbers and matches
  // nobody. The third names a class, which decides between the namesakes.
  const cards = await Promise.all([
    submit(first),
    submit(first, sunflowers.id, other),
    submit(first, poplars.id),
  ])
  const ids = cards.map(({ result, studentId }) => result?.studentId ?? studentId ?? null)
  expect(ids).toEqual([null, null, namesakes[0].id])
})

it('refuses a card when today’s gradings are used up', async () => {
  const [used] = usedGradings(server.state).all()
  // Sets the shared count to the daily limit, so a test that submits cards must run before this
  // one.
  used.count = 60
  // This needn't be a real picture, as the quota refuses the card before any photo is read.
  const image = 'data:image/jpeg;base64,AAAA'
  const body = { examConfigId: midterm.id, imageUrls: [image], pageNos: [1] }
  expect(await ask('/submissions', body)).toMatchObject({
    status: 429,
    body: { code: 'DAILY_GRADING_QUOTA_EXHAUSTED', quota: { limit: 60 } },
  })
  expect((await call('GET', '/user/grading/quota/status')).data.remaining).toBe(0)
})
