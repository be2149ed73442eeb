// @vitest-environment node
import { afterEach, beforeEach, expect, it } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework, sampleEssays } from '@service/areas/essays/samples'
import { sampleScanHomework } from '@service/areas/scanHomework/samples'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { wordWorks } from '@service/areas/words/records'
import { sampleWordHomework } from '@service/areas/words/samples'
import { classTeachers, type ClassTeacher, type SchoolClass } from '@service/school/classes'
import { allHomework, type Homework } from '@service/school/homework/homework'
import { newTeacher, sampleAccounts, sampleClasses } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { startServer, type LocalServer } from '@service/server'
import { callAsTeacher, type TeacherCaller } from '@service/testing'

/**
 * Built anew for every test, because the tests delete homework, end the membership and count rows.
 */
let server: LocalServer
let owner: TeacherCaller
let colleague: TeacherCaller
let shared: SchoolClass
/**
 * The row that makes the colleague a teacher of `shared`; the first test deletes it to let her
 * leave.
 */
let membership: ClassTeacher

// The membership is added straight to its table, so these tests don't depend on the routes for
// joining a class. The poplars class gets no such row and serves the last test as a class that the
// colleague doesn't have.
beforeEach(async () => {
  server = await startServer()
  owner = await callAsTeacher(server)
  colleague = await callAsTeacher(server, newTeacher)
  shared = sampleClasses(server).sunflowers
  const teacherId = sampleAccounts(server).newTeacher.id
  membership = classTeachers(server.state).add({ classId: shared.id, teacherId, subject: '' })
})
afterEach(() => server.close())

/**
 * Takes the first work of a homework, so the sample must come with at least one essay.
 */
const essayOf = ({ id }: Homework) => worksIn(server.state, essays, { homeworkId: id })[0]

/**
 * Sends all classes in one request, which lets a test mix a class of the colleague's with one that
 * isn't hers.
 */
const giveHomework = (classIds: string[]) =>
  colleague('POST', '/user/homework/manage/createV2', {
    classIds,
    homeworkInfo: { name: '周末作文', subject: 'Chinese', questionInfo: null },
  })

it('shows a co-teacher the class, its homework and its works, until she leaves it', async () => {
  const { open, closed: ofOtherClass } = sampleEssayHomework(server)
  // Collects four views of what the colleague can reach, so that the same requests are compared
  // before and after she leaves.
  async function seen() {
    // The page is large because the number of records on it is compared with the number of
    // homework rows of the class.
    const search = { pageSize: 1000, includeCheckinScan: true }
    const { data: tasks } = await colleague('POST', '/user/homework/task/homePage', search)
    // Only the first essay belongs to homework of her class. The others stay out of reach in both
    // rounds, so the codes are 200, 1002, 1002 at first and 1002 three times afterwards.
    const candidates = [essayOf(open), essayOf(ofOtherClass), sampleEssays(server).busRide]
    const replies = candidates.map(({ id }) => colleague('GET', `/user/record/info/result/${id}`))
    return {
      classes: (await colleague('POST', '/user/class/manage/list')).data,
      tasks: tasks.records.length,
      essays: (await Promise.all(replies)).map(({ code }) => code),
      export: (await colleague('GET', `/user/record/export/export/v2/${open.id}`)).code,
    }
  }

  expect(await seen()).toMatchObject({
    classes: [{ id: shared.id, role: 'CoTeacher', isCreator: false }],
    tasks: allHomework(server.state).filter(({ classId }) => classId === shared.id).length,
    essays: [200, 1002, 1002],
    export: 200,
  })
  // Removing this one row must close every view at once, although her sign-in still works: the
  // class list answers, but is empty.
  classTeachers(server.state).delete(membership.id)
  expect(await seen()).toEqual({ classes: [], tasks: 0, essays: [1002, 1002, 1002], export: 1002 })
})

it("refuses a co-teacher's deletion or regrading of what the owner gave", async () => {
  const { open } = sampleEssayHomework(server)
  const essay = essayOf(open)
  const [sheet] = worksIn(server.state, wordWorks, {
    homeworkId: sampleWordHomework(server).open.id,
  })
  const regrade = { answerIds: [essay.id], questionId: '', grade: 'GRADE_4', score: 30 }
  const replies = await Promise.all([
    colleague('DELETE', `/user/homework/manage/${open.id}`),
    colleague('DELETE', `/user/record/info/${essay.id}`),
    colleague('POST', '/user/zw/info/reCorrectByQuestion', regrade),
    colleague('DELETE', `/user/zc/v2/record/delete/${sheet.id}`),
    colleague('POST', `/user/zc/submit/reCorrectZc/${sheet.id}`),
  ])
  // The code differs from the 1002 for things out of her reach: this class is hers, but what the
  // owner gave in it is not hers to delete or regrade.
  expect(replies.map(({ code }) => code)).toEqual([2002, 2002, 2002, 2002, 2002])
  // Shows that the refused requests left the essay in its table and didn't send it back to
  // grading.
  expect(essays(server.state).get(essay.id)?.status).toBe('Corrected')
})

it("lets a co-teacher edit homework that has the owner's question or reference answer", async () => {
  const { open: words } = sampleWordHomework(server)
  const { questionId } = sampleSmartHomework(server).open.details
  const { copybook } = sampleScanHomework(server)
  // The question is the owner's. Sending its id along with a new name is allowed, because this
  // homework uses it already.
  const word = { name: '改名', zcQuestionId: words.details.questionId }
  const replies = await Promise.all([
    colleague('POST', `/user/homework/manage/update/zc/${words.id}`, word),
    colleague('GET', `/user/smartGrading/question/get/${questionId}`),
    colleague('POST', '/user/scanHomework/update', { id: copybook.id, title: '改名', content: '' }),
  ])
  expect(replies.map(({ code }) => code)).toEqual([200, 200, 200])
  // The same question id is refused in new homework, even for the class that both share: she may
  // keep the owner's question where it is, but not give it again herself.
  const added = { ...word, classIds: [shared.id] }
  expect((await colleague('POST', '/user/homework/manage/create/zc/v4', added)).code).toBe(1002)
})

it('lets a co-teacher give homework, which she and the owner may both delete', async () => {
  // Each round gives a homework of its own, as the first is gone once deleted. The colleague
  // deletes as its giver, the owner as the teacher whose class it is.
  for (const deleter of [colleague, owner]) {
    const { homeworkId } = (await giveHomework([shared.id])).data
    expect((await deleter('DELETE', `/user/homework/manage/${homeworkId}`)).data).toBe(true)
  }
  const before = allHomework(server.state).size
  // One of the two classes is hers and the other isn't. The whole request has to fail, and the
  // unchanged number of rows shows that nothing was created for the permitted class either.
  expect((await giveHomework([shared.id, sampleClasses(server).poplars.id])).code).toBe(1002)
  expect(allHomework(server.state).size).toBe(before)
})
