import type { HomeTaskRequest } from '@/api/homework/tasks'
import { day, localDate, localTime } from '@service/core/clock'
import type { WithBody } from '@service/core/http/declaredCalls'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { latestFirst, pageOf } from '@service/core/paging'
import { labelOf } from '@service/school/dictionaries'
import { route, type TeacherCall } from '@service/school/route'
import { taskTypes, type Task } from '@service/school/taskTypes'

/** The list of a teacher's homework and batches. The areas of their kinds supply the entries. */
export const taskRoutes = [
  route('GET', '/user/homework/task/homePageTypes', ({ state }) =>
    taskTypes(state).map(({ name, label }) => ({ name, desc: label })),
  ),

  route('POST', '/user/homework/task/homePage', (call) => {
    const { records, ...page } = pageOf(search(call), call.body)
    return { ...page, records: records.map((task) => task.toCard()) }
  }),
]

function search(call: TeacherCall & WithBody<HomeTaskRequest>): Task[] {
  const { types, includeCheckinScan, remark, timeRange } = call.body
  const wanted = new Set(listOf(types).map(text))
  const keyword = text(remark).trim().toLowerCase()
  const earliest = startOf(text(timeRange) || 'ALL', call.clock.now())
  const hasKeyword = (task: Task) =>
    task.searchTexts().some((entry) => entry?.toLowerCase().includes(keyword))

  return taskTypes(call.state)
    .filter(({ name }) => !wanted.size || wanted.has(name))
    .filter(({ isOptIn }) => !isOptIn || includeCheckinScan)
    .flatMap((type) => type.listTasks(call))
    .filter((task) => task.createTime >= earliest && (!keyword || hasKeyword(task)))
    .sort(latestFirst)
}

const days: Record<string, number> = { WEEK: 7, MONTH: 30, THREE_MONTHS: 91, HALF_YEAR: 182 }

/** The local time at which a range of the dictionary begins; empty when it has no beginning. */
function startOf(range: string, now: number): string {
  if (!labelOf('TaskTimeRangeEnum', range)) throw new Refusal(400, '时间范围不正确')
  if (range === 'ALL') return ''
  if (range === 'TODAY') return localDate(now)
  return localTime(now - days[range] * day)
}
