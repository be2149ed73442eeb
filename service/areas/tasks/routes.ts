import type { TaskKind } from '@/api/homework/tasks'
import { localTime } from '@service/core/clock'
import { labelOf } from '@service/school/dictionaries'
import { listOf, text } from '@service/core/http/fields'
import { Refusal, route, type TeacherCall } from '@service/core/http/router'
import { allTasks, taskTypes } from './allTasks'
import { removeGroup } from '@service/school/works/works'
import { pageOf } from '@service/core/paging'

/** Where the kinds are deleted. */
const deletions = [
  ['/user/homework/manage/:id', 1, 2],
  ['/user/private-score/sheet/:id/delete', 3],
  ['/user/comment/delete/:id', 4],
  ['/user/smartGrading/homework/:id', 5, 6],
  ['/user/checkin/task/:id', 8],
  ['/user/scanHomework/:id', 9],
] as const

export const taskRoutes = [
  route('GET', '/user/homework/task/homePageTypes', () => taskTypes),

  route('POST', '/user/homework/task/homePage', (call) => {
    const { records, ...page } = pageOf(search(call), call.body)
    return { ...page, records: records.map((entry) => entry.show()) }
  }),

  ...deletions.map(([path, ...kinds]) =>
    route('DELETE', path, (call) => {
      removeTask(call, kinds)
      return true
    }),
  ),

  route('GET', '/user/smartGrading/question/analysisStatus/:id', ({ state, teacher, params }) => {
    const homework = [...state.tasks.values()]
      .filter(({ creatorId }) => creatorId === teacher.id)
      .find(({ item }) => item.smartHomeworkInfo?.questionId === params.id)
    if (!homework) throw new Refusal(1002, '参考答案不存在或已被删除')
    return homework.item.smartHomeworkInfo!.analysisStatus ?? ''
  }),
]

function search(call: TeacherCall) {
  const { types, includeCheckinScan } = call.body
  const wanted = new Set(listOf(types).map(text))
  const keyword = text(call.body.remark).trim().toLowerCase()
  const earliest = startOf(text(call.body.timeRange) || 'ALL', call.clock.now())
  return allTasks(call).filter(
    ({ type, createTime, names }) =>
      (!wanted.size || wanted.has(type)) &&
      (includeCheckinScan || (type !== 'Checkin' && type !== 'ScanHomework')) &&
      createTime >= earliest &&
      (!keyword || names().some((name) => name?.toLowerCase().includes(keyword))),
  )
}

const days: Record<string, number> = { WEEK: 7, MONTH: 30, THREE_MONTHS: 91, HALF_YEAR: 182 }

/** The local time at which a range of the dictionary begins; empty when it has no beginning. */
function startOf(range: string, now: number): string {
  if (!labelOf('TaskTimeRangeEnum', range)) throw new Refusal(400, '时间范围不正确')
  if (range === 'ALL') return ''
  if (range === 'TODAY') return localTime(now).slice(0, 10)
  return localTime(now - days[range] * 24 * 3600_000)
}

/** Whatever pupils handed in goes with it. */
function removeTask({ state, teacher, params: { id } }: TeacherCall, kinds: TaskKind[]) {
  const homework = kinds.includes(1) ? state.homework.get(id) : undefined
  const task = state.tasks.get(id)
  const found = task && kinds.includes(task.item.dataType) ? task : homework
  if (found?.creatorId !== teacher.id) throw new Refusal(1002, '内容不存在或已被删除')
  state.homework.delete(id)
  state.tasks.delete(id)
  for (const works of [state.essays, state.wordWorks, state.smartWorks]) {
    removeGroup(works, { homeworkId: id })
  }
}
