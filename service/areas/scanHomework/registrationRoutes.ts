/*
 * Registers pupils' scanned hand-ins, gives points by hand and reports both as filtered lists,
 * counts and a spreadsheet. The reports all start from `registrationsOf`, which joins roster,
 * works and awards afresh, so a change shows at the next request. The routes that write first find
 * the homework and then the pupil in its class.
 */
import { spreadsheet } from '@service/core/documents'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { State } from '@service/core/state'
import { pupilsOf } from '@service/school/classes'
import { submissionCounts } from '@service/school/homework/cards'
import type { Homework } from '@service/school/homework/homework'
import { route } from '@service/school/route'
import { forHomework } from '@service/school/works/works'
import { scanHomework, scanWorks, type ScanDetails } from './homework'
import { isRegistered, pointAwards, registrationsOf } from './registrations'
import { readPoints } from './rules'

const submitInfo = '/user/scanHomework/statistic/submitInfo/:id'

/**
 * Counts and lists use the same conditions, so they agree. Each row meets "all" and exactly one of
 * the other two.
 */
const filters = [
  { key: 'all', label: '全部', shows: () => true },
  { key: 'submitted', label: '已提交', shows: isRegistered },
  {
    key: 'notSubmitted',
    label: '未提交',
    shows: (row: Parameters<typeof isRegistered>[0]) => !isRegistered(row),
  },
]

export const registrationRoutes = [
  route('GET', `${submitInfo}/filters`, (call) => {
    const rows = registrationsOf(call.state, scanHomework.find(call, call.params.id))
    return filters.map(({ key, label, shows }) => ({
      key,
      label,
      count: rows.filter(shows).length,
    }))
  }),

  route('POST', submitInfo, (call) => {
    const rows = registrationsOf(call.state, scanHomework.find(call, call.params.id))
    // An empty or missing key means "all"; an unknown one is refused.
    const filter = filters.find(({ key }) => key === (text(call.body.filterKey) || 'all'))
    if (!filter) throw new Refusal(400, '筛选条件不存在')
    return rows.filter(filter.shows)
  }),

  route('POST', `${submitInfo}/excel/base64`, async (call) => {
    const homework = scanHomework.find(call, call.params.id)
    // Every pupil of the class gets a line, registered or not.
    const rows = registrationsOf(call.state, homework).map((row) => [
      row.studentNo,
      row.studentName,
      isRegistered(row) ? '已交' : '未交',
      row.itemName,
      Number(row.points),
    ])
    const heading = ['学号', '姓名', '提交状态', '评价', '班宠积分']
    const table = await spreadsheet([{ name: homework.name, rows: [heading, ...rows] }])
    return table.toString('base64')
  }),

  route('POST', '/user/scanHomework/register', (call) => {
    const { state, clock, body } = call
    const homework = scanHomework.find(call, text(body.homeworkId))
    const pupil = findPupil(state, homework, body.studentId)
    // An empty code becomes undefined: the pupil is registered without an item.
    const itemCode = text(body.itemCode) || undefined
    const { ruleItems } = homework.details.rule ?? {}
    // Codes are checked against the rule as it is now. Without a rule, any code is refused.
    if (itemCode && !ruleItems?.some((item) => item.itemCode === itemCode)) {
      throw new Refusal(400, '评价项已被修改，请刷新后重试')
    }
    const work = registrationOf(state, homework, pupil.id)
    // A second scan changes the item and adds no work, so a pupil counts once. A scan without a
    // code clears the item.
    if (work) work.itemCode = itemCode
    // Nothing is graded: whatever is registered is done.
    else {
      const place = forHomework(clock, homework, pupil)
      scanWorks(state).add({ ...place, status: 'Corrected', itemCode })
    }
    // Counted after the change, so the answer includes this registration.
    const { submitNum, unSubmitNum, totalNum } = submissionCounts(state, homework, scanWorks)
    return { totalCount: totalNum, submittedCount: submitNum, notSubmittedCount: unSubmitNum }
  }),

  route('POST', '/user/scanHomework/deleteRecord', (call) => {
    const { state, body } = call
    const homework = scanHomework.find(call, text(body.homeworkId))
    const pupil = findPupil(state, homework, body.studentId)
    const work = registrationOf(state, homework, pupil.id)
    // Without a registration nothing happens, and the call still succeeds.
    if (work) scanWorks(state).delete(work.id)
  }),

  route('POST', '/user/scanHomework/manualAward', (call) => {
    const { state, body } = call
    const homework = scanHomework.find(call, text(body.homeworkId))
    // All pupils and values are checked before the first award is stored, so one pupil of another
    // class stops the whole request.
    const chosen = listOf(body.studentIds).map((id) => findPupil(state, homework, id))
    const points = readPoints(body.points)
    const label = text(body.label)
    if (!chosen.length) throw new Refusal(400, '请选择学生')
    // `readPoints` lets 0 pass, which suits an item of a rule but not an award.
    if (!points) throw new Refusal(400, '请输入分值')
    if (label.length > 30) throw new Refusal(400, '备注不能超过30个字')
    for (const { id: pupilId } of chosen) {
      // Awards add up: giving 2 twice makes 4.
      pointAwards(state).add({ homeworkId: homework.id, pupilId, points, label })
    }
  }),
]

/**
 * Searches only the homework's own class, so an id from another class is refused like an unknown
 * one.
 */
function findPupil(state: State, { classId }: Homework, id: unknown) {
  const pupil = pupilsOf(state, classId).find((pupil) => pupil.id === text(id))
  if (!pupil) throw new Refusal(1002, '该学生不在此班级中')
  return pupil
}

const registrationOf = (state: State, { id }: Homework<ScanDetails>, pupil: string) =>
  scanWorks(state).find(({ homeworkId, pupilId }) => homeworkId === id && pupilId === pupil)
