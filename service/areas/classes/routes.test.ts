// @vitest-environment node
import { afterAll, beforeAll, expect, it } from 'vitest'
import { readRoster } from '@service/school/classes'
import { allHomework } from '@service/school/homework/homework'
import { newTeacher } from '@service/school/samples'
import { startServer, type LocalServer } from '@service/server'
import { callAsTeacher } from '@service/testing'

let server: LocalServer
let call: Awaited<ReturnType<typeof callAsTeacher>>
let colleague: typeof call

beforeAll(async () => {
  server = await startServer()
  call = await callAsTeacher(server)
  colleague = await callAsTeacher(server, newTeacher)
})
afterAll(() => server.close())

const classesOf = async (as = call) => (await as('POST', '/user/class/manage/list')).data
const create = (body: object) => call('POST', '/user/class/manage/createAndAddStudent', body)

it.each([
  ['张三 001\n李四 002', ['张三|001', '李四|002']],
  ['张三\t001\r\n\r\n　李四　　002　\n  \n王五', ['张三|001', '李四|002', '王五|']],
  ['Anna Smith 7\n古丽 米娜\n欧阳 明 A-12', ['Anna Smith|7', '古丽 米娜|', '欧阳 明|A-12']],
  [' \n　\t', []],
])('reads the pupils from %j', (text, pupils) => {
  expect(readRoster(text).map(({ name, studentNo }) => `${name}|${studentNo}`)).toEqual(pupils)
})

it('creates a class with its pupils, for its teacher alone', async () => {
  const newClass = {
    grade: 'GRADE_3',
    name: '星星班',
    classNum: '12班',
    studentsInfo: '张三 1\n李四',
  }
  const before = await classesOf()
  for (const wrong of [
    { grade: '三年级' },
    { classNum: '51班' },
    { name: ' ' },
    { studentsInfo: '' },
  ]) {
    expect((await create({ ...newClass, ...wrong })).code).toBe(400)
  }
  expect((await create(newClass)).code).toBe(200)
  expect((await classesOf()).slice(before.length)).toMatchObject([
    { name: '星星班', gradeStr: '三年级', classNum: '12班', studentNum: 2 },
  ])
  expect(await classesOf(colleague)).toEqual([])
})

it('gives an essay homework to each class, and to none of a colleague', async () => {
  const classIds = (await classesOf()).slice(0, 2).map(({ id }: { id: string }) => id)
  const times = { publishTime: null, deadline: '2030-01-02 22:00:00', remindTime: null }
  const homeworkInfo = { ...times, name: '周末作文', subject: 'Chinese', questionInfo: null }
  const body = { homeworkInfo, classIds }
  const path = '/user/homework/manage/createV2'
  const before = allHomework(server.state).size

  const { data } = await call('POST', path, body)
  expect(data.classId).toBe(classIds[0])
  expect(allHomework(server.state).get(data.homeworkId)).toMatchObject({
    ...times,
    name: '周末作文',
    details: { subject: 'Chinese', questionInfo: null },
  })
  const added = allHomework(server.state).all().slice(before)
  expect(added.map(({ classId }) => classId)).toEqual(classIds)

  expect((await colleague('POST', path, body)).code).not.toBe(200)
  const nameless = { ...homeworkInfo, name: '' }
  expect((await call('POST', path, { classIds, homeworkInfo: nameless })).code).toBe(400)
  expect(allHomework(server.state).size).toBe(before + 2)
})
