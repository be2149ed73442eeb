// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { commonHomework, noDetails } from '@service/areas/commonHomework/homework'
import { commonWorks } from '@service/areas/commonHomework/records'
import { addClass, classes, pupilsOf, type SchoolClass } from '@service/school/classes'
import { readRoster } from '@service/school/readRoster'
import { allHomework } from '@service/school/homework/homework'
import { sampleAccounts } from '@service/school/samples'
import { forHomework, renamePupil } from '@service/school/works/works'
import { callService, startTestService } from '@service/testing'

/**
 * The colleague's calls are made as newTeacher, which the expected user ids below rely on.
 */
const { server, call, colleague } = await startTestService()
const { state } = server
const { teacher, newTeacher } = sampleAccounts(server)

let schoolClass: SchoolClass
// Each test gets a class of its own, with its own members and join code. The service and its other
// tables are shared by all tests here.
beforeEach(() => {
  const fields = { creatorId: teacher.id, name: '新班', grade: 'GRADE_1', classNum: '1班' }
  schoolClass = addClass(state, fields, readRoster('张三 1\n李四 2'))
})

/**
 * Default values are worked out at each call, so this takes the join code of the current test's
 * class.
 */
const join = (password = schoolClass.joinCode, subject = 'Math') =>
  colleague('POST', '/user/class/teacher/joinByPassword', { password, subject })
const membersSeenBy = async (caller = call) =>
  (await caller('POST', `/user/class/teacher/list/${schoolClass.id}`, {})).data
const detailSeenBy = (caller = call) => caller('GET', `/user/class/manage/${schoolClass.id}`)
const remove = (caller: typeof call, userId: string) =>
  caller('DELETE', `/user/class/teacher/${schoolClass.id}/${userId}`)
/**
 * In dataTypes, 0 stands for the class itself and 2 for its homework.
 */
const handOver = (caller: typeof call, targetUserId: string, dataTypes: number[]) => {
  const body = { classId: schoolClass.id, targetUserId, dataTypes }
  return caller('POST', '/user/class/teacher/transfer', body)
}

/** A homework of that teacher, with a work of the first pupil. */
function addHomework(creatorId: string) {
  // The homework and the work are put straight into the tables. The stored objects are returned,
  // so tests can see later changes in them without another lookup.
  const fields = { classId: schoolClass.id, creatorId, name: '作业', details: noDetails() }
  const homework = commonHomework.add(server, fields)
  const place = forHomework(server.clock, homework, pupilsOf(state, schoolClass.id)[0])
  return {
    homework,
    work: commonWorks(state).add({ ...place, status: 'Submitted', content: '', files: [] }),
  }
}

it('lets a colleague join once, with the right code, while the class is open', async () => {
  expect((await join('000000')).msg).toBe('班级口令不正确')
  // The code is right here, but the subject is empty, which readSubject refuses.
  expect((await join(schoolClass.joinCode, '')).code).toBe(400)
  // The whole class is sent because the route reads grade and class number on every edit and
  // refuses the request without them.
  await call('PUT', `/user/class/manage/${schoolClass.id}`, { ...schoolClass, isAllowJoin: false })
  expect((await join()).msg).toBe('该班级不允许其他老师加入')
  await call('PUT', `/user/class/manage/${schoolClass.id}`, { ...schoolClass, isAllowJoin: true })
  // The class is open again, but the colleague still can't see it: none of the refused attempts
  // made her a member.
  expect((await detailSeenBy(colleague)).code).toBe(1002)

  expect((await join()).code).toBe(200)
  expect((await join()).msg).toBe('您已在该班级中')
  // The owner has been a member with a subject since addClass, and comes before those who join
  // later.
  expect(await membersSeenBy(colleague)).toMatchObject([
    { userId: teacher.id, role: 'Creator', subject: 'Chinese' },
    { userId: newTeacher.id, role: 'CoTeacher', subject: 'Math' },
  ])
  // As a co-teacher she gets the join code as classCode, not as password.
  expect((await detailSeenBy(colleague)).data).toMatchObject({
    classCode: schoolClass.joinCode,
    isCreator: false,
    isAllowJoin: true,
  })
})

it('leaves it to the owner to dissolve, hand over and remove others', async () => {
  await join()
  // The colleague fails the first three because she isn't the owner (2002). The owner fails the
  // last two because she can neither leave her own class nor hand it to herself (400). As none of
  // them changes anything, they can run side by side.
  const refused = await Promise.all([
    colleague('DELETE', `/user/class/manage/${schoolClass.id}`),
    remove(colleague, teacher.id),
    handOver(colleague, newTeacher.id, [0]),
    remove(call, teacher.id),
    handOver(call, teacher.id, [0]),
  ])
  expect(refused.map(({ code }) => code)).toEqual([2002, 2002, 2002, 400, 400])
  // The same request that the colleague was refused works for the owner.
  expect((await call('DELETE', `/user/class/manage/${schoolClass.id}`)).code).toBe(200)
  expect(classes(state).has(schoolClass.id)).toBe(false)
})

it('deletes what a removed colleague gave, and keeps what a leaving one gave', async () => {
  // When the owner removes the colleague, only the owner's homework remains; when the colleague
  // leaves by herself, both do. She can join again in the second round because the first ended her
  // membership.
  for (const [caller, remaining] of [
    [call, 1],
    [colleague, 2],
  ] as const) {
    await join()
    // The owner's homework is there to show that the deletion spares what others gave in the same
    // class.
    const own = addHomework(teacher.id).homework
    const { homework } = addHomework(newTeacher.id)
    expect((await remove(caller, newTeacher.id)).code).toBe(200)
    const left = [own, homework].filter(({ id }) => allHomework(state).has(id))
    expect(left).toHaveLength(remaining)
    expect(await membersSeenBy()).toHaveLength(1)
  }
})

// With 0 alone the homework stays with the former owner; with 0 and 2 it goes to the new one.
it.each([
  [[0], () => teacher.id],
  [[0, 2], () => newTeacher.id],
])('hands a class over with the data types %j', async (dataTypes, newOwner) => {
  await join()
  const given = addHomework(teacher.id)
  expect((await handOver(call, newTeacher.id, dataTypes)).code).toBe(200)
  // The former owner isn't thrown out: the two teachers swap roles.
  expect((await detailSeenBy()).data).toMatchObject({ role: 'CoTeacher', isCreator: false })
  expect((await detailSeenBy(colleague)).data).toMatchObject({ role: 'Creator', isCreator: true })
  // A work carries the teacher's id as well, so it must follow its homework.
  expect([given.homework.creatorId, given.work.userId]).toEqual([newOwner(), newOwner()])
  // Leaving is refused to an owner, so this succeeds only because the class has changed hands.
  expect((await remove(call, teacher.id)).code).toBe(200)
})

it('renames a pupil on the works handed in so far', () => {
  // The work holds its own copy of the pupil's name, which renamePupil has to update along with
  // the pupil.
  const { work } = addHomework(teacher.id)
  const [first] = pupilsOf(state, schoolClass.id)
  renamePupil(state, first, '张珊')
  expect([first.name, work.name]).toEqual(['张珊', '张珊'])
})

it('tells an invited parent, who has no session, the name of the teacher', async () => {
  const path = `/user/class/manage/getTeacherInfo/${schoolClass.id}`
  // This caller is made without signing in, unlike the two used above.
  expect((await callService(server)('GET', path)).data).toEqual({ nickName: teacher.nickName })
})
