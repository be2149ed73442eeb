/*
 * Runs `addRoster` against a stubbed service that keeps its pupils in memory, with the teacher
 * played by answers to the modals. The tests add lines of names and numbers, answer the questions
 * in order, then compare what is left as id, name and number. The stub reads `pupils` and
 * `refusals`, which are set afresh before each test.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { dialogs, type ModalAnswer } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { addRoster } from './withoutDoubles'

interface Pupil {
  id: string
  name: string
  studentNo: string
  isBindUser?: boolean
}

let pupils: Pupil[]
let refusals: string[]
beforeEach(() => {
  pupils = [
    { id: '1', name: '张三', studentNo: '', isBindUser: true },
    { id: '2', name: '李四', studentNo: '' },
  ]
  refusals = []
  /** It adds whatever it gets. */
  stubService(({ method, path, body }) => {
    // Fails one request only: the entry is removed as it is used, so a retry gets through.
    if (refusals[0] === method) return { code: 500, msg: `${refusals.shift()}失败` }
    const { studentsInfo, studentIds, ...changed } = body as Record<string, string>
    // Copies, so that a later change to `pupils` reaches the tested code only when it loads the
    // list again.
    if (path.includes('/list/')) return { code: 200, data: pupils.map((pupil) => ({ ...pupil })) }
    if (method === 'DELETE') pupils = pupils.filter(({ id }) => !studentIds.includes(id))
    if (method === 'PUT')
      Object.assign(
        pupils.find(({ id }) => path.endsWith(id))!,
        changed,
      )
    for (const line of studentsInfo?.split('\n') ?? []) {
      const [name, studentNo = ''] = line.split(' ')
      pupils.push({ id: String(pupils.length + 1), name, studentNo })
    }
    return { code: 200, data: true }
  })
})

async function add(text: string, ...answers: ModalAnswer[]) {
  await addRoster('7', text)
  // `addRoster` does not wait for the merging, so a question is open only after this.
  await flushPromises()
  const titles = []
  for (const answer of answers) {
    titles.push(dialogs.modals[0]?.title)
    dialogs.modals[0]?.answer(answer)
    await flushPromises()
  }
  expect(dialogs.modals).toEqual([])
  return titles
}
const list = () => pupils.map(({ id, name, studentNo }) => `${id}${name}${studentNo}`)

it('merges pupils who were on the list with those added again, who only bring their numbers', async () => {
  expect(await add('王五 3')).toEqual([])
  expect(await add('张三 901\n李四 902\n赵六 904', 'confirmed')).toEqual(['2名学生原来就在名单中'])
  expect(list()).toEqual(['1张三901', '2李四902', '3王五3', '6赵六904'])
  expect(pupils[0].isBindUser).toBe(true)
})

it('keeps both where the teacher says so, and namesakes by the highlighted button', async () => {
  await add('张三 901\n李四 902', 'refused')
  expect(list()).toEqual(['1张三', '2李四', '3张三901', '4李四902'])
  const question = '是同一名学生吗？'
  // The new pupil 5 has two namesakes, 2 and 4. The first answer keeps both, the second merges 5
  // into 4, which takes over 903.
  expect(await add('李四 903', 'confirmed', 'refused')).toEqual([question, question])
  expect(list()).toEqual(['1张三', '2李四', '3张三901', '4李四903'])
  expect(await add('李四 904', 'dismissed')).toEqual([question])
})

it('goes on with merging after a failure, so that no number is lost', async () => {
  refusals = ['PUT']
  // By the time the PUT fails, 3 and 4 are deleted. The retry finds them gone, skips the deletion
  // and sends both numbers.
  expect(await add('张三 901\n李四 902', 'confirmed', 'confirmed')).toEqual([
    '2名学生原来就在名单中',
    '合并未完成',
  ])
  expect(list()).toEqual(['1张三901', '2李四902'])
})

it('merges nobody whose parents have joined since', async () => {
  await addRoster('7', '李四 902')
  await flushPromises()
  pupils[2].isBindUser = true
  dialogs.modals[0].answer('refused')
  await flushPromises()
  expect(list()).toEqual(['1张三', '2李四', '3李四902'])
})
