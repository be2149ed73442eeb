/*
 * Turns the graded essays of a homework into rows of cells and hands them to tableInBase64. One
 * route writes a row for each graded pupil with the columns the caller picked, the other a row for
 * each level with the names of its pupils. Both refuse with 1002 before any table is built when
 * there is nothing to list. An entry of `columns` holds a heading together with its reader, so the
 * header and the cells come from one list and stay aligned.
 */
import type { ResultColumn } from '@/api/exports/essayTables'
import { toFullEssay, type ReplyContext } from '@service/areas/essays/replies'
import type { Cell } from '@service/core/documents'
import { listOf } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { route } from '@service/school/route'
import { tableInBase64 } from '@service/school/works/workExports'
import { findEssayHomework, gradedPupils, scoreLevels, type GradedPupil } from './graded'

interface Column {
  head: string
  read(member: GradedPupil, call: ReplyContext): Cell
}

/**
 * Comment alone goes through the full reply built by toFullEssay; the other columns read the
 * stored result directly.
 */
const resultOf = ({ essay }: GradedPupil, call: ReplyContext) =>
  toFullEssay(call, essay).correctResult!

const columns: Record<ResultColumn, Column> = {
  Student_No: { head: '学号', read: ({ pupil }) => pupil.studentNo },
  Name: { head: '姓名', read: ({ pupil }) => pupil.name },
  Score: { head: '分数', read: ({ essay }) => essay.correctResult!.userScore },
  Overall_Comment: { head: '总评', read: ({ essay }) => essay.correctResult!.overallComment },
  Comment: { head: '详细点评', read: (member, call) => resultOf(member, call).comment },
  Polish: { head: '作文润色', read: ({ essay }) => essay.correctResult!.polish },
}

/** Spreadsheets of a homework, sent as Base64 text. */
export const tableRoutes = [
  route('POST', '/user/record/export/excel/base64/:homeworkId', async (call) => {
    const members = gradedPupils(call.state, findEssayHomework(call, call.params.homeworkId))
    // Keeps the order of the request, so ['Score', 'Name'] puts 分数 first, and drops unknown names.
    // Object.hasOwn also stops inherited names such as 'toString' from passing as columns.
    const chosen = listOf(call.body.selectedColumns).flatMap((name) =>
      Object.hasOwn(columns, String(name)) ? columns[name as ResultColumn] : [],
    )
    if (!members.length || !chosen.length) throw new Refusal(1002, '没有可导出的批改记录')
    const rows = [
      chosen.map(({ head }) => head),
      ...members.map((member) => chosen.map(({ read }) => read(member, call))),
    ]
    return tableInBase64('作文批改结果', rows)
  }),

  route('POST', '/user/record/export/levelPercent/v2/:homeworkId', (call) => {
    const levels = scoreLevels(call.state, findEssayHomework(call, call.params.homeworkId))
    if (!levels.length) throw new Refusal(1002, '没有可导出的批改记录')
    const rows = levels.map(({ name, members, percentage }) => [
      name,
      members.length,
      `${percentage}%`,
      members.map(({ pupil }) => pupil.name).join('、'),
    ])
    return tableInBase64('成绩比例', [['评级', '人数', '占比', '学生名单'], ...rows])
  }),
]
