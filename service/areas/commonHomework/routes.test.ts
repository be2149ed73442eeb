// @vitest-environment node
import { beforeEach, expect, it, vi } from 'vitest'
import type { CommonWorkRecord } from '@/api/smartGrading/commonWorks'
import { sentReminders } from '@service/areas/classes/reminders'
import { localTime } from '@service/core/clock'
import { pupilsOf } from '@service/school/classes'
import { givenTo, sampleClasses } from '@service/school/samples'
import { startTestService } from '@service/testing'
import { handIn } from './handIns'
import { commonHomework, noDetails } from './homework'
import { sampleCommonHomework } from './samples'

/**
 * Two minutes on the service's clock take about 120 ms at this speed, so a test can wait for a
 * homework to be published. All tests here share this one server, so whatever a test stores is
 * still there for the next.
 */
const { server, call, colleague } = await startTestService({ clockSpeed: 1000 })
const { sunflowers, poplars } = sampleClasses(server)
const pupils = pupilsOf(server.state, sunflowers.id)

const homeworkPath = '/user/smartGrading/homework'
const recordPath = '/user/smartGrading/record'

/**
 * The helpers read this variable when they are called, so a test that assigns another id points
 * them all at that homework.
 */
let homeworkId: string
// A new homework for each test starts without works. Otherwise the hand-ins of an earlier test
// would change the lists and counts of the next one.
beforeEach(() => {
  const fields = { ...givenTo(sunflowers), name: '讲故事', details: noDetails() }
  homeworkId = commonHomework.add(server, fields).id
})

const submitInfo = async (query: object) =>
  (await call('POST', `${homeworkPath}/submitInfo/${homeworkId}`, { studentName: null, ...query }))
    .data
const listed = async (query: object) =>
  (await submitInfo(query)).submittedList.map((pupil: CommonWorkRecord) => pupil.studentName)
/**
 * Hands a work in without the submit route and its checks. The lookup needs a teacher, so the
 * class's creator is put in place of a signed-in caller; the cast only quiets the compiler. The
 * result is the work's id, which the comment routes take.
 */
const handInFor = (position: number) => {
  const homework = commonHomework.find(
    { ...server, teacher: { id: sunflowers.creatorId } } as never,
    homeworkId,
  )
  return handIn(server, homework, pupils[position], { content: '故事', files: [] }).id
}
/**
 * Status 1 asks for submitted works. The comment status then splits them: 1 for those still to be
 * reviewed, 2 for those that have been.
 */
const pending = { status: 1, commentStatus: 1 }
const reviewed = { status: 1, commentStatus: 2 }
const comment = (content: string, isExcellent = false) => ({
  scoreMode: 'AB_SCORE',
  score: 'A',
  comment: { content, attachFiles: [] },
  isExcellent,
})

it('gives one homework to each class, which pupils answer once it is published', async () => {
  // The publish time must lie ahead when the homework is created, but near enough to pass within
  // the wait below.
  const publishTime = localTime(server.clock.now() + 120_000)
  const dto = {
    name: ' 朗读 ',
    submitType: 'AUDIO',
    deadline: '2050-01-02 22:00:00',
    publishTime,
    settings: { notifyOnSubmit: true, answersVisible: false },
  }
  const body = { classIds: [sunflowers.id, poplars.id], dto }
  // The classes are read before any homework is added, so this refused call leaves nothing behind.
  expect((await colleague('POST', `${homeworkPath}/create/v2`, body)).code).toBe(1002)
  const { homeworkList } = (await call('POST', `${homeworkPath}/create/v2`, body)).data
  expect(homeworkList).toHaveLength(2)
  // From here the helpers look at the first created homework, the one of the first class in the
  // request, and no longer at the one from beforeEach.
  homeworkId = homeworkList[0].homeworkId

  const detail = async () => (await call('GET', `${homeworkPath}/detail/${homeworkId}`)).data
  // An update reads the whole form again, and a missing name or submit type would be refused. So
  // the full dto goes along with each change.
  const update = (changes: object) =>
    call('PUT', `${homeworkPath}/update/${homeworkId}`, { ...dto, ...changes })
  expect(await detail()).toMatchObject({ name: '朗读', correctType: 'MANUAL', totalNum: 42 })
  // The class id is sent but must have no effect. The settings leave out answersVisible, which has
  // to survive from the stored homework because settings are merged.
  await update({ name: '朗读课文', classId: poplars.id, settings: { notifyOnSubmit: false } })
  expect(await detail()).toMatchObject({
    name: '朗读课文',
    classId: sunflowers.id,
    settings: { notifyOnSubmit: false, answersVisible: false },
  })

  // Publishing and the first hand-in both happen as the clock runs, so the assertions are repeated
  // until they hold. By default waitFor gives up after one real second, which is about 1000
  // seconds on this clock.
  await vi.waitFor(async () => {
    expect((await detail()).publishStatus).toBe('Published')
    expect((await submitInfo(pending)).submittedList[0].answer.files[0].type).toBe('AUDIO')
  })
  const { url } = (await submitInfo(pending)).submittedList[0].answer.files[0]
  // Both ends of a byte range count, so 0-99 asks for 100 bytes.
  const sound = await fetch(url, { headers: { range: 'bytes=0-99' } })
  expect(sound.headers.get('content-type')).toBe('audio/mpeg')
  expect((await sound.arrayBuffer()).byteLength).toBe(100)

  // 1e9 ms are about 11.6 days, or nearly 17 real minutes at this speed, so the homework can't
  // become published again while the test runs.
  await update({ publishTime: localTime(server.clock.now() + 1e9) })
  expect((await detail()).publishStatus).toBe('Un_Publish')
  await update({ publishTime: null })
  expect((await detail()).publishStatus).toBe('Published')
})

it('moves pupils between pending and reviewed as their comments come and go', async () => {
  const [first, second] = [handInFor(0), handInFor(1)]
  expect(await listed(pending)).toEqual([pupils[0].name, pupils[1].name])

  await call('POST', `${recordPath}/comment/${first}`, comment('真棒', true))
  // The second comment replaces the score and the excellent mark on the work but is stored beside
  // the first one. The result shown with the work still quotes the first comment.
  await call('POST', `${recordPath}/comment/${first}`, comment('再补充一句'))
  expect(await listed(pending)).toEqual([pupils[1].name])
  const [{ comments, correctResult }] = (await submitInfo(reviewed)).submittedList
  expect(correctResult).toMatchObject({ score: 'A', comment: { content: '真棒' } })

  const remove = (id: string) => call('DELETE', `${recordPath}/comment/${id}`)
  expect((await colleague('DELETE', `${recordPath}/comment/${comments[0].id}`)).code).toBe(1002)
  // One of two comments remains after this, so the work must stay reviewed.
  await remove(comments[0].id)
  expect(await listed(reviewed)).toEqual([pupils[0].name])
  // The work's own id stands for its only comment.
  await remove(first)
  expect(await listed(reviewed)).toEqual([])

  const answerIds = [first, second]
  // An empty comment without files stores only the score. Both works still count as reviewed,
  // though neither gets a comment record.
  await call('POST', `${recordPath}/batchComment`, { answerIds, form: comment('') })
  expect(await listed(reviewed)).toHaveLength(2)
  expect((await call('POST', `${recordPath}/comment/${first}`, { score: '' })).code).toBe(400)
})

it('counts the whole class under a search, and reminds only those whose parents are bound', async () => {
  handInFor(0)
  const found = await submitInfo({ status: 2, studentName: pupils[1].name })
  // The search matches one pupil, yet the counts add up to the full class: 1 + 41 = 42.
  expect(found).toMatchObject({ submittedCount: 1, notSubmittedCount: 41 })
  expect(found.submittedList).toMatchObject([{ studentName: pupils[1].name, status: 'UnSubmit' }])

  const { data } = await call('POST', `${homeworkPath}/remind/${homeworkId}`)
  // The two numbers cover the 41 pupils without a work: 11 + 30. Only the 11 get a message.
  expect(data).toEqual({ remindCount: 11, unfollowCount: 30 })
  const sent = sentReminders(server.state).filter((message) => message.homeworkId === homeworkId)
  expect(sent).toHaveLength(11)
})

it('takes one work for each pupil, and deletes it again', async () => {
  const files = [{ url: 'https://files.example/1.jpg', type: 'IMAGE', name: '1.jpg' }]
  const work = { homeworkId, studentId: pupils[2].id, content: ' ', files }
  // The blank content is trimmed to nothing, so without files the work is empty and refused. With
  // one file the same content passes, and a second work for that pupil is refused again.
  expect((await call('POST', '/user/smartGrading/submit', { ...work, files: [] })).code).toBe(400)
  expect((await call('POST', '/user/smartGrading/submit', work)).code).toBe(200)
  expect((await call('POST', '/user/smartGrading/submit', work)).code).toBe(400)
  const [{ answerId }] = (await submitInfo(pending)).submittedList
  expect((await colleague('DELETE', `${recordPath}/${answerId}`)).code).toBe(1002)
  await call('DELETE', `${recordPath}/${answerId}`)
  expect(await listed({ status: 1 })).toEqual([])
})

it('lists excellent works of every shape until their mark is removed', async () => {
  homeworkId = sampleCommonHomework(server).closed.id
  const excellent = async () => (await call('GET', `${homeworkPath}/excellent/${homeworkId}`)).data
  const works = await excellent()
  // The answer is an object in the current shape, a string in the "text" shape and absent in the
  // "flat" one, which gives three different types. Sample works 0, 2 and 4 are excellent and
  // already cover all three.
  expect(new Set(works.map((work: CommonWorkRecord) => typeof work.answer)).size).toBe(3)
  await call('PUT', `${homeworkPath}/removeExcellent/${works[0].answerId}`, {})
  expect(await excellent()).toHaveLength(works.length - 1)
})

it('keeps the quick comments of each teacher', async () => {
  const path = '/user/config/quickComment'
  expect((await call('GET', path)).data).toHaveLength(4)
  // An empty list counts as saved, so the four comments from the start must not come back. The
  // reply then has its wrapped form, and the colleague's own list is untouched.
  await call('POST', path, { quickCommentItems: [] })
  expect((await call('GET', path)).data).toEqual({ data: [] })
  expect((await colleague('GET', path)).data).toHaveLength(4)
})
