// @vitest-environment node
import { expect, it } from 'vitest'
import { allHomework } from '@service/school/homework/homework'
import { sampleClasses } from '@service/school/samples'
import { startTestService } from '@service/testing'
import { pupilsOf } from '@service/school/classes'
import { storeFile } from '@service/core/storage'
import { sampleEssayHomework } from './samples'

/**
 * One service serves all the tests here and keeps what they add, so they compare with counts taken
 * beforehand. The colleague is another teacher, used to check that access is refused.
 */
const { server, call, colleague } = await startTestService()

it('gives an essay homework to each class, and to none of a colleague', async () => {
  const { sunflowers, poplars } = sampleClasses(server)
  const classIds = [sunflowers.id, poplars.id]
  const times = { publishTime: null, deadline: '2030-01-02 22:00:00', remindTime: null }
  const homeworkInfo = { ...times, name: '周末作文', subject: 'Chinese', questionInfo: null }
  const body = { homeworkInfo, classIds }
  const path = '/user/homework/manage/createV2'
  // Taken before the first request, so that the new homework can be told from the samples.
  const before = allHomework(server.state).size

  const { data } = await call('POST', path, body)
  // Two homeworks are created, but the reply names only that of the first class.
  expect(data.classId).toBe(classIds[0])
  expect(allHomework(server.state).get(data.homeworkId)).toMatchObject({
    ...times,
    name: '周末作文',
    details: { subject: 'Chinese', questionInfo: null },
  })
  // Skipping the earlier entries leaves the new ones, in the order of the chosen classes.
  const added = allHomework(server.state).all().slice(before)
  expect(added.map(({ classId }) => classId)).toEqual(classIds)

  expect((await colleague('POST', path, body)).code).not.toBe(200)
  // There is no question here whose name could be used instead, so an empty name has to be
  // refused.
  const nameless = { ...homeworkInfo, name: '' }
  expect((await call('POST', path, { classIds, homeworkInfo: nameless })).code).toBe(400)
  // Still two more than at the start: neither the colleague's request nor the nameless one has
  // added anything.
  expect(allHomework(server.state).size).toBe(before + 2)
})

it('lists the essays of one homework, but not for a colleague', async () => {
  const path = `/user/homework/manage/submitInfo/${sampleEssayHomework(server).open.id}`
  const body = { studentName: '', type: 2 }
  const { data } = await call('POST', path, body)
  expect(data).toHaveLength(2)
  for (const { answerId, name, status } of data) {
    // The answerId of a list entry must also open the essay itself, with the same name and status.
    const essay = await call('GET', `/user/record/info/result/v2/${answerId}`)
    expect(essay.data).toMatchObject({ name, status })
  }
  expect((await colleague('POST', path, body)).code).not.toBe(200)
})

it("takes in a pupil's essay, and counts it everywhere", async () => {
  const { open } = sampleEssayHomework(server)
  // The test needs a pupil who hasn't handed in an essay yet; finding this one in the first list
  // confirms it.
  const pupil = pupilsOf(server.state, open.classId).at(-1)!
  const imgUrl = storeFile(server, Buffer.from('photo'), 'jpg')
  const essay = { homeworkId: open.id, studentId: pupil.id, userImgAnswerList: [{ imgUrl }] }
  // Type 1 is used to find the pupil before the essay is handed in, and type 2 afterwards.
  const list = async (type: number, studentName = '') =>
    (await call('POST', `/user/homework/manage/submitInfoV2/${open.id}`, { studentName, type }))
      .data
  const before = await list(1)
  expect(before.students.map(({ id }: { id: string }) => id)).toContain(pupil.id)

  const submit = '/user/zw/info/submit'
  // The two refused attempts come before the accepted one, so the count below would also show if
  // either had been stored.
  expect((await colleague('POST', submit, essay)).code).toBe(1002)
  expect((await call('POST', submit, { ...essay, userImgAnswerList: [] })).code).toBe(400)
  expect((await call('POST', submit, essay)).code).toBe(200)

  const after = await list(2, pupil.name)
  expect(after.students).toEqual([
    expect.objectContaining({ id: pupil.id, name: pupil.name, status: 'Uploaded' }),
  ])
  // The second list is narrowed to one name, yet its count is one higher than before: it covers
  // the whole homework, not just the pupils listed.
  expect(after.submittedCount).toBe(before.submittedCount + 1)
  // Reads the homework by its own address as well, where the type of an essay homework is 0.
  const { data } = await call('GET', `/user/homework/manage/${open.id}`)
  expect(data).toMatchObject({ id: open.id, type: 0, subject: 'Chinese', classId: open.classId })
})
