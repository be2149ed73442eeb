// @vitest-environment node
import { expect, it } from 'vitest'
import type { EssayQuestion } from '@/api/questions/questions'
import { storeFile } from '@service/core/storage'
import { startTestService } from '@service/testing'
import { sampleQuestions } from './samples'

/**
 * The tests share this service, so questions that one test saves are still there for the next.
 */
const { server, call, colleague } = await startTestService()

/**
 * Gives just the data of the reply. Passing `colleague` as the last argument sends the same
 * request as another teacher.
 */
const post = async (path: string, body?: object, as = call) =>
  (await as('POST', `/user/question/info/${path}`, body)).data
const namesOf = (questions: EssayQuestion[]) => questions.map(({ name }) => name)

it('leads from each grade to the questions of its units', async () => {
  const grades = await post('grades')
  expect(grades.at(0)).toEqual({ grade: 'GRADE_3', gradeName: '三年级' })
  expect(grades.at(-1)).toEqual({ grade: 'SENIOR', gradeName: '高中' })
  for (const { grade } of grades) {
    // Senior high school has neither semesters nor units.
    const [semester = ''] = await post('semesterByGrade', { grade })
    const [unit = ''] = await post('unitListBySemester', { grade, semester })
    expect([semester, unit]).toEqual(grade === 'SENIOR' ? ['', ''] : ['上册', '一单元'])
    // Empty values have to be sent too, because the route compares all three fields strictly and
    // the senior questions hold empty ones.
    const [question] = await post('unitQuestion', { grade, semester, unit })
    expect(question).toMatchObject({ grade, unit, subject: 'Chinese', isOfficial: true })
    // One check for three fields: if any of them were undefined or NaN, the product would be NaN.
    expect(Number.isInteger(question.score * question.wordNum * question.wordNumMax)).toBe(true)
  }
})

it("searches a teacher's own questions page by page", async () => {
  const names = ['校园的春天', '校园的夏天', '校园的秋天', '校园的冬天']
  const question = { subject: 'Chinese', grade: 'GRADE_4', score: 30 }
  // Saved one after another, so that their order is certain; the list is expected in reverse, with
  // the latest first.
  for (const name of names) await post('save', { ...question, name })
  // This one has the keyword in its writing task and not in its name. It must be found for English
  // and stay out of the Chinese results.
  await post('save', {
    ...question,
    name: 'Spring',
    subject: 'English',
    writingRequest: '校园的春天',
  })

  const search = { keyword: '校园的', subject: 'Chinese', pageNo: 1, pageSize: 3 }
  const first = await post('list', search)
  const second = await post('list', { ...search, pageNo: 2 })
  // Four matches at three to a page make two pages, the second with a single question.
  expect([first.current, first.pages, first.records.length]).toEqual([1, 2, 3])
  expect(namesOf([...first.records, ...second.records])).toEqual([...names].reverse())
  expect(namesOf((await post('list', { ...search, subject: 'English' })).records)).toEqual([
    'Spring',
  ])
  expect((await post('list', search, colleague)).records).toEqual([])
})

it('changes an own question in place, and an official one in a copy', async () => {
  const path = '/user/question/info'
  const own = sampleQuestions(server).favouriteSeason
  const [official] = await post('unitQuestion', {
    grade: 'GRADE_3',
    semester: '上册',
    unit: '一单元',
  })

  const update = async (question: EssayQuestion, changes: object) => {
    // The reply holds the id of the saved question. For an official question that is the id of the
    // new copy, so the result is read by `reply.data` and not by `question.id`.
    const reply = await call('PUT', `${path}/update/${question.id}`, { ...question, ...changes })
    return (await call('GET', `${path}/get/${reply.data}`)).data
  }
  // A missing upper limit is kept unless the request clears it.
  expect(await update(own, { name: 'Seasons', wordNumMax: null })).toEqual({
    ...own,
    name: 'Seasons',
  })
  // The sample's limit is 100, which the update above kept although it sent null. With the flag,
  // null is stored. The flag itself must not be, or the comparison with `own` would fail.
  const cleared = await update(own, { wordNumMax: null, clearWordNumMax: true })
  expect(cleared).toEqual({ ...own, wordNumMax: null })

  const copy = await update(official, { score: 50 })
  expect(copy).toMatchObject({ name: official.name, isOfficial: false, score: 50 })
  expect((await call('GET', `${path}/get/${official.id}`)).data).toEqual(official)

  // The colleague tries while the copy still exists, so these refusals come from its owner being
  // somebody else. The last request gets the same code because the copy is gone.
  expect((await colleague('GET', `${path}/get/${copy.id}`)).code).toBe(1002)
  expect((await colleague('DELETE', `${path}/delete/${copy.id}`)).code).toBe(1002)
  expect((await call('DELETE', `${path}/delete/${copy.id}`)).code).toBe(200)
  expect((await call('GET', `${path}/get/${copy.id}`)).code).toBe(1002)
})

it('reads uploaded pictures only, and writes an essay of the required length', async () => {
  // The picture has to be in the service's storage, as the address from elsewhere is refused
  // below.
  const imgUrl = storeFile(server, Buffer.from('photo'), 'jpg')
  expect(await post('recognize', { imgUrl })).toContain('示例')
  expect(await post('llm', { imgUrl, type: 0 })).toContain('示例')
  expect(JSON.parse(await post('llm', { imgUrl, type: 2 }))[1]).toMatchObject({ paragraphNo: 2 })
  const elsewhere = { imgUrl: 'https://example.com/a.jpg' }
  expect((await call('POST', '/user/question/info/recognize', elsewhere)).code).toBe(400)

  const question = { ...sampleQuestions(server).freeTime, wordNum: 600 }
  const essay: string = await post('generateSampleEssay', question)
  expect(essay).toContain(`示例范文：${question.name}`)
  // The title has 11 characters and each round adds 139 with its line breaks. Four rounds give
  // 567, so a fifth is needed and the essay has 706.
  expect(essay.length).toBeGreaterThan(600)
})
