// @vitest-environment node
import { expect, it } from 'vitest'
import { startTestService } from '@service/testing'

const { call, colleague } = await startTestService()

const classesOf = async (as = call) => (await as('POST', '/user/class/manage/list')).data
const create = (body: object) => call('POST', '/user/class/manage/createAndAddStudent', body)

it('creates a class with its pupils, for its teacher alone', async () => {
  const newClass = {
    grade: 'GRADE_3',
    name: '星星班',
    classNum: '12班',
    studentsInfo: '张三 1\n李四',
  }
  const before = await classesOf()
  // Each entry spoils one field of a valid request: a label instead of a grade key, a number above
  // 50, a name that trims to nothing, an empty roster.
  for (const wrong of [
    { grade: '三年级' },
    { classNum: '51班' },
    { name: ' ' },
    { studentsInfo: '' },
  ]) {
    expect((await create({ ...newClass, ...wrong })).code).toBe(400)
  }
  expect((await create(newClass)).code).toBe(200)
  // New classes come last in the list. Exactly one entry may follow the old ones, so this also
  // proves that the refused requests created nothing.
  expect((await classesOf()).slice(before.length)).toMatchObject([
    { name: '星星班', gradeStr: '三年级', classNum: '12班', studentNum: 2 },
  ])
  expect(await classesOf(colleague)).toEqual([])
})
