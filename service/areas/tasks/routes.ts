/*
 * Merges a teacher's homework and grading batches into one list, which two routes search in
 * different ways. Each route turns its request into a test on task types, and findTasks gathers,
 * searches and sorts the tasks that pass. The route then narrows them by time or class, and
 * cardsOf cuts out the page. What a task contains is left to its kind, which supplies the entries,
 * the texts to search and the card.
 */
import type { PageRequest } from '@/api/paging'
import { day, localDate, localTime } from '@service/core/clock'
import type { Fields, WithBody } from '@service/core/http/declaredCalls'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { latestFirst, pageOf } from '@service/core/paging'
import { labelOf } from '@service/school/dictionaries'
import { route, type TeacherCall } from '@service/school/route'
import { taskKind, taskTypes, type Task, type TaskType } from '@service/school/taskTypes'

/** The list of a teacher's homework and batches. The areas of their kinds supply the entries. */
export const taskRoutes = [
  route('GET', '/user/homework/task/homePageTypes', ({ state }) =>
    taskTypes(state).map(({ name, label }) => ({ name, desc: label })),
  ),

  route('POST', '/user/homework/task/homePage', (call) => {
    const { types, remark, timeRange } = call.body
    const wanted = new Set(listOf(types).map(text))
    const earliest = startOf(text(timeRange) || 'ALL', call.clock.now())
    const tasks = findTasks(call, ({ name }) => !wanted.size || wanted.has(name), remark)
    // Times are compared as text. The empty start of "ALL" sorts before every time, so nothing is
    // dropped.
    return cardsOf(
      tasks.filter(({ createTime }) => createTime >= earliest),
      call.body,
    )
  }),

  route('POST', '/user/homework/task/page', (call) => {
    const { type, classId, name } = call.body
    // Batches stay out even when their type is asked for by number.
    const isWanted = ({ dataType }: TaskType) =>
      dataType !== taskKind.gradingBatch && (type == null || dataType === Number(type))
    const tasks = findTasks(call, isWanted, name)
    return cardsOf(
      classId ? tasks.filter((task) => task.classId === text(classId)) : tasks,
      call.body,
    )
  }),
]

/** The latest first. Check-in tasks and scan homework are listed only on request. */
function findTasks(
  call: TeacherCall & WithBody<{ includeCheckinScan: boolean }>,
  isWanted: (type: TaskType) => boolean,
  search: unknown,
): Task[] {
  const keyword = text(search).trim().toLowerCase()
  const hasKeyword = (task: Task) =>
    task.searchTexts().some((entry) => entry?.toLowerCase().includes(keyword))

  // Types are filtered before their tasks are listed, so unwanted kinds do no work.
  return taskTypes(call.state)
    .filter((type) => isWanted(type) && (!type.isOptIn || call.body.includeCheckinScan))
    .flatMap((type) => type.listTasks(call))
    .filter((task) => !keyword || hasKeyword(task))
    .sort(latestFirst)
}

function cardsOf(tasks: Task[], request: Fields<PageRequest>) {
  // Pages are cut first, so cards are made for one page only.
  const { records, ...page } = pageOf(tasks, request)
  return { ...page, records: records.map((task) => task.toCard()) }
}

const days: Record<string, number> = { WEEK: 7, MONTH: 30, THREE_MONTHS: 91, HALF_YEAR: 182 }

/** The local time at which a range of the dictionary begins; empty when it has no beginning. */
function startOf(range: string, now: number): string {
  // Has to come before the lookup in days, where an unknown range would give undefined and then
  // NaN as the time.
  if (!labelOf('TaskTimeRangeEnum', range)) throw new Refusal(400, '时间范围不正确')
  if (range === 'ALL') return ''
  if (range === 'TODAY') return localDate(now)
  // Counts back from this moment: MONTH at 15:00 begins 30 days ago at 15:00, not at midnight.
  return localTime(now - days[range] * day)
}
