import type { TableCell } from '@service/core/documents/readTable'
import { Refusal } from '@service/core/http/refusal'
import type { Pupil } from '@service/school/classes'
import { defaultStandard } from './figures'

export type ScoreTable = TableCell[][]

const nameHeading = /^(学生)?姓名$/
const numberHeading = /^(学生)?(学号|编号|座号)$/
/** Columns and rows that a table of scores may have beside its subjects and pupils. */
const otherHeadings = /^(序号|班级|(总|平均|最高|最低)分|中位数|(班级)?(排名|名次)|家长查阅|备注)$/
const absent = /^(缺考?|请假|--?|—+|\/)$/

/** The pupils and scores below a heading with "学生姓名"; each other column is a subject. */
export function readScoreTable(rows: ScoreTable, roster: Pupil[]) {
  const headingAt = rows.findIndex((row) => row.some(({ text }) => nameHeading.test(text)))
  if (headingAt < 0) throw new Refusal(400, '没有找到“学生姓名”表头，请使用标准模板')
  const heading = rows[headingAt].map(({ text }) => text)
  const nameAt = heading.findIndex((text) => nameHeading.test(text))
  const numberAt = heading.findIndex((text) => numberHeading.test(text))
  const columns = heading
    .map((subject, at) => ({ subject, at }))
    .filter(({ subject, at }) => subject && at !== nameAt && at !== numberAt)
    .filter(({ subject, at }) => !otherHeadings.test(subject) && heading.indexOf(subject) === at)
  if (!columns.length) throw new Refusal(400, '没有找到科目，请使用标准模板')

  const errors: Array<{ rowIndex: number; reason: string }> = []
  const left = new Set(roster)
  const records = rows.flatMap((row, index) => {
    const studentName = row[nameAt]?.text ?? ''
    const isPupil = index > headingAt && !otherHeadings.test(studentName)
    if (!isPupil || !row.some(({ text }) => text)) return []
    const report = (reason: string) => errors.push({ rowIndex: index + 1, reason })
    if (!studentName) report('缺少姓名')

    const studentNo = row[numberAt]?.text ?? ''
    const pupil = findPupil(left, studentName, studentNo)
    if (pupil) left.delete(pupil)
    const items = columns.map(({ subject, at }) => {
      const score = scoreText(row[at])
      if (score === undefined) report(`${subject}成绩无法识别`)
      return { subject, score: score ?? '' }
    })
    return {
      studentId: pupil?.id ?? null,
      studentName,
      studentNo: studentNo || pupil?.studentNo || '',
      items,
    }
  })
  if (!records.length) throw new Refusal(400, '文件中没有学生')

  return {
    subjects: columns.map(({ subject }, sort) => {
      const scoreLevel = defaultStandard()
      return { subject, sort, fullScore: scoreLevel.fullScore, scoreLevel }
    }),
    records,
    summary: {
      totalCount: records.length,
      matchedCount: records.filter(({ studentId }) => studentId).length,
      errorCount: errors.length,
      subjectCount: columns.length,
    },
    errors,
  }
}

/** Namesakes are told apart by their numbers; without one, nobody gets another's scores. */
function findPupil(roster: Set<Pupil>, name: string, studentNo: string): Pupil | undefined {
  // Many lists stretch a name of two characters to the width of three: 张 三.
  const plain = (text: string) => text.replace(/\s/g, '')
  const namesakes = [...roster].filter((pupil) => plain(pupil.name) === plain(name))
  if (namesakes.length === 1) return namesakes[0]
  return namesakes.find((pupil) => studentNo && pupil.studentNo === studentNo)
}

/** 95.50; empty for an absent pupil, undefined for what is no score. */
function scoreText(cell?: TableCell): string | undefined {
  if (!cell?.text || absent.test(cell.text)) return ''
  const score = Number(cell.value)
  return score >= 0 && score <= 9999 ? score.toFixed(2) : undefined
}
