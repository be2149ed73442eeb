// @vitest-environment node
import { createCanvas, loadImage } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { addClass, pupilsOf } from '@service/school/classes'
import { newTeacher, sampleAccounts, sampleClasses, sampleTeacher } from '@service/school/samples'
import { startTestService, timeToDraw } from '@service/testing'
import { sampleSheetExams } from './samples'
import { drawSheet } from './testCards'

const { server, call, colleague } = await startTestService()
const { unitTest } = sampleSheetExams(server)
const { sunflowers } = sampleClasses(server)
/**
 * Index 20, so the class needs at least 21 pupils.
 */
const pupil = pupilsOf(server.state, sunflowers.id)[20]

/**
 * The tool has a token of its own, which the session of the caller is exchanged for.
 */
const tokenOf = async (caller: typeof call) =>
  (await caller('POST', '/user/auth/fc/jwt/token', {})).data as string
const token = await tokenOf(call)

/** The reply as it travels: its ids would be rounded by `JSON.parse`. */
async function ask(path: string, body?: object, as = token, family = 'answer-sheet') {
  // Goes around `call`, since these routes take their token in a header and have their own
  // families of paths.
  const reply = await fetch(server.urlOf(`/${family}/api${path}`), {
    method: body ? 'POST' : 'GET',
    headers: { token: as, 'content-type': 'application/json' },
    body: body && JSON.stringify(body),
  })
  return { status: reply.status, text: await reply.text() }
}

/**
 * `score` is sent as 0 on purpose: the service must work it out from the answers. The conflict
 * check is on unless a test turns it off.
 */
const card = (answers: object, conflictCheck = true) => ({
  examId: unitTest.id,
  studentNo: pupil.studentNo,
  studentName: pupil.name,
  classId: sunflowers.id,
  studentId: pupil.id,
  score: 0,
  answers,
  imageUrl: '',
  originalImageUrl: '',
  conflictCheck,
})

it('shows an exam only to its teacher, while her token is valid, with its ids as numbers', async () => {
  const path = `/exam/detail/${unitTest.id}`
  const { text } = await ask(path)
  // No quotes around the ids: they travel as numbers, which only the raw text can show.
  expect(text).toContain(`"id":${unitTest.id},`)
  expect(text).toContain(`"class_ids":[${sunflowers.id}]`)
  // Another teacher's valid token gives 404, as for a missing exam; a bad token gives 401.
  expect((await ask(path, undefined, await tokenOf(colleague))).status).toBe(404)
  const [header, , signature] = token.split('.')
  // A changed payload between the true header and signature. Its `exp` lies far ahead, so it must
  // fail for the signature and not for its age.
  const forged = Buffer.from(JSON.stringify({ sub: '1', exp: 1e10 })).toString('base64url')
  for (const wrong of ['', 'a.b.c', `${header}.${forged}.${signature}`]) {
    expect((await ask(path, undefined, wrong)).status).toBe(401)
  }
})

it('scores with part of the points, and reports another result of the same pupil', async () => {
  const { key } = unitTest
  // Takes a question with three right letters, so that some can be left out and the rest still be
  // right.
  const [multiple, right] = Object.entries(key).find(([, letters]) => letters.length === 3)!
  // A key of ABD would be sent as "bd": one letter short, and in lower case, which must count the
  // same.
  const partly = { ...key, [multiple]: right.slice(1).toLowerCase() }
  const save = async (body: object) => JSON.parse((await ask('/scan/save-result', body)).text)

  const saved = await save(card(partly))
  // All other answers match the key, so the 3 missing points come from that one question.
  expect(saved).toMatchObject({ code: 200, data: { score: 97, student_no: pupil.studentNo } })
  // The same answers again are no conflict, even with the check on.
  expect((await save(card(partly))).code).toBe(200)
  // Different answers are refused, and the reply sets the stored score beside the new one. One
  // question differs, hence `diffCount` 1.
  expect(await save(card(key))).toMatchObject({
    code: 409,
    data: { existing: { score: 97 }, incomingScore: 100, diffCount: 1 },
  })
  // Without the check the new result replaces the stored one.
  expect((await save(card(key, false))).data.score).toBe(100)

  const { text } = await ask(`/scan/results?examId=${unitTest.id}`)
  // Cut from the text as a string, because parsing it as a number could change its last digits.
  const id = /"id":(\d+)/.exec(text)![1]
  // No answers at all are a valid correction and score 0.
  const corrected = await ask('/scan/update-result', { id, examId: unitTest.id, answers: {} })
  expect(JSON.parse(corrected.text)).toEqual({ code: 200, data: { score: 0 } })
})

it('reads the card on the photo that it receives, turned or cut off', timeToDraw, async () => {
  // Hides the `card` helper above within this test; here it is the drawn sheet.
  const card = await loadImage(await drawSheet(unitTest, pupil, unitTest.key))
  /** As in the camera's frame, shifted to the right by so many pixels. */
  function photograph(turns: number, shift = 0) {
    const photo = createCanvas(900, 900)
    const pen = photo.getContext('2d')
    pen.fillStyle = '#655'
    pen.fillRect(0, 0, 900, 900)
    // Moves the origin before turning, so the shift runs along the photo and not along the card.
    // The card is then drawn around its own centre; its long side of 848 fits into 900 either way.
    pen.translate(450 + shift, 450)
    pen.rotate((turns * Math.PI) / 2)
    pen.drawImage(card, -300, -424, 600, 848)
    return photo.toDataURL('image/jpeg', 0.8)
  }
  const recognise = async (image: string) => {
    const body = { examId: unitTest.id, image, examConfig: {} }
    return JSON.parse((await ask('/scan/recognize', body, token, 'answer-sheet-scan')).text)
  }

  // Three quarter turns: the reader has to find which way is up, and still get all 24 answers
  // right.
  expect(await recognise(photograph(3))).toMatchObject({
    code: 200,
    data: { studentNo: pupil.studentNo, score: 100, answers: unitTest.key, correctCount: 24 },
  })
  // The card's left edge lands at 450 - 250 - 300 = -100, so 100 of its 600 pixels in width are
  // cut off.
  const { data } = await recognise(photograph(0, -250))
  expect(data).toMatchObject({ incompleteCapture: true, studentNo: pupil.studentNo })
  // Question 1 lies at the cut, so it is seen in part and must be offered for checking.
  expect(data.reviewQuestions).toContain(1)
  expect(data.score).toBeLessThanOrEqual(100)
  // An empty image and a picture without a card get the same reply, a code of 422 and no failure.
  for (const image of ['', createCanvas(90, 90).toDataURL('image/jpeg')]) {
    expect(await recognise(image)).toMatchObject({ code: 422, message: '未识别' })
  }
})

it('lists the exams of the teacher who opens the tool; with her first class she has one', async () => {
  // Logs in afresh and opens both tools with that token; each exam on a page has one h2, so
  // counting these counts the exams.
  const examsOf = async (teacher: typeof sampleTeacher) => {
    const { data } = await call('POST', '/user/auth/login/password', teacher)
    const tools = ['answer-cards', 'exam-cards'].map((name) =>
      fetch(server.urlOf(`/h5/${name}?token=${data.token}`)).then((reply) => reply.text()),
    )
    return (await Promise.all(tools)).map((page) => [...page.matchAll(/<h2>/g)].length)
  }
  expect(await examsOf(sampleTeacher)).toEqual([2, 2])
  expect(await examsOf(newTeacher)).toEqual([0, 0])
  const creatorId = sampleAccounts(server).newTeacher.id
  addClass(server.state, { creatorId, name: '', grade: 'GRADE_1', classNum: '1班' })
  // One and not two, though both pages are asked for at once: the exam is added only while the
  // teacher has none.
  expect(await examsOf(newTeacher)).toEqual([1, 1])
})
