// @vitest-environment node
import { expect, it } from 'vitest'
import type { AnalysisRule } from '@/api/scores/analysis'
import { addClass, pupilsOf } from '@service/school/classes'
import { readRoster } from '@service/school/readRoster'
import { sampleAccounts } from '@service/school/samples'
import { startTestService } from '@service/testing'

/**
 * Both tests share this service and its state. Each makes classes of its own, so a list of a
 * class's sheets holds just what that test has published.
 */
const { server, call, colleague } = await startTestService()
const path = '/user/private-score'

/**
 * One line of the roster is one pupil. The class belongs to the sample teacher, and its pupils are
 * read back from the state because the tests need their ids.
 */
function newClass(roster: string) {
  const creatorId = sampleAccounts(server).teacher.id
  const fields = { creatorId, name: '', grade: 'GRADE_3', classNum: '1班' }
  const { id } = addClass(server.state, fields, readRoster(roster))
  return { id, pupils: pupilsOf(server.state, id) }
}

type Scores = Record<string, number | null>

interface Exam {
  classId: string
  name?: string
  day?: number
  fullScore?: number
  /** In the order of the table; null: absent. */
  rows: Array<[pupil: { id?: string; name: string }, scores: Scores]>
}

/**
 * Saves a draft, publishes it under the id that the service has given it, and returns that id with
 * the body, which a test can send again as an edit. The subjects are those of the first row, so
 * the other rows should name the same ones. A null score is sent as 0 with isAbsent set, which
 * tells it from a real 0.
 */
async function publish({ classId, name = '月考', day = 5, fullScore = 100, rows }: Exam) {
  const draft = {
    sheetId: null,
    classId,
    name,
    examTime: new Date(2026, 2, day).getTime(),
    subjects: Object.keys(rows[0][1]).map((subject) => ({ subject, scoreLevel: { fullScore } })),
    records: rows.map(([pupil, scores]) => ({
      studentId: pupil.id ?? null,
      studentName: pupil.name,
      studentNo: '',
      items: Object.entries(scores).map(([subject, score]) => ({
        subject,
        score: score ?? 0,
        isAbsent: score === null,
      })),
    })),
  }
  const { data } = await call('POST', `${path}/sheet/draft/save`, draft)
  expect((await call('POST', `${path}/sheet/${data.sheetId}/publish`, draft)).data).toBe(true)
  return { id: data.sheetId as string, draft }
}

it('analyses a subject by the standards that the teacher has set', async () => {
  const { id: classId, pupils } = newClass('甲\n乙\n丙\n丁\n戊\n己')
  const scores = [59, 107.5, null, 120, 72, 107.5]
  // 数学 comes first and is 1 for everybody, so figures that mixed the two subjects would show up in
  // those of 语文.
  const { id, draft } = await publish({
    classId,
    fullScore: 120,
    rows: pupils.map((pupil, index) => [pupil, { 数学: 1, 语文: scores[index] }]),
  })
  const { data: subjects } = await call('GET', `${path}/analysis/subject/list/${id}`)
  expect(subjects.map(({ subject }: { subject: string }) => subject)).toEqual(['数学', '语文'])
  // The id ends with the subject's Chinese name, which has to be encoded to be part of a path.
  const address = encodeURIComponent(subjects[1].id)
  const analyse = async () =>
    (await call('GET', `${path}/analysis/sheet/${id}/${address}/analysis`)).data

  // 59 + 72 + 107.5 + 107.5 + 120 = 466. Bands at 108, 84 and 72 of 120 points.
  expect(await analyse()).toMatchObject({
    subject: '语文',
    fullScore: 120,
    scoreStat: { averageScore: 93.2, maxScore: 120, minScore: 59, medianScore: 107.5 },
    rateStat: { excellentRate: 0.2, goodRate: 0.4, passRate: 0.2, lowRate: 0.2 },
    scoreSegments: [
      { name: '108-120分', count: 1 },
      { name: '96-107分', count: 2 },
      { name: '84-95分', count: 0 },
      { name: '72-83分', count: 1 },
      { name: '72分以下', count: 1 },
    ],
  })
  // A rank is one more than the number of higher scores: both 107.5 have one above them and are
  // second, 72 has three and is fourth. The absent pupil has no rank and comes last.
  const { rankList } = await analyse()
  const rows = rankList.map((entry: Record<string, unknown>) => [
    entry.studentName,
    entry.score,
    entry.rank,
    entry.absent,
  ])
  expect(rows).toEqual([
    ['丁', 120, 1, false],
    ['乙', 107.5, 2, false],
    ['己', 107.5, 2, false],
    ['戊', 72, 4, false],
    ['甲', 59, 5, false],
    ['丙', null, null, true],
  ])

  // Its full score is 150 while the sheet's stays 120, which shows below that the segments follow
  // the standards and not the sheet.
  const rule: AnalysisRule = {
    fullScore: 150,
    excellent: { min: 100, max: 150 },
    good: { min: 80, max: 99 },
    pass: { min: 59, max: 79 },
    low: { min: 0, max: 58 },
  }
  const update = `${path}/analysis/update/analysis-rule/${id}/${address}`
  // A number sent as text is refused. The colleague's request is well formed, but the sheet isn't
  // found for them. Neither attempt may store anything.
  expect((await call('POST', update, { ...rule, pass: { min: '59' } })).code).toBe(400)
  expect((await colleague('POST', update, rule)).code).toBe(1002)
  expect((await call('POST', update, rule)).data).toBe(true)
  // An edit sends no standards, and leaves them alone.
  expect((await call('POST', `${path}/sheet/${id}/edit`, draft)).data).toBe(true)
  // Of five scores 120, 107.5 and 107.5 reach 100, which makes 0.6; 72 and 59 reach 59, which
  // makes 0.4. The segments now start at 135, 120, 105 and 90 of 150 points, so 120 is alone in
  // the second, both 107.5 are in the third, and 72 and 59 are in the last.
  expect(await analyse()).toMatchObject({
    analysisRule: rule,
    scoreSegments: [{ name: '135-150分', count: 0 }, { count: 1 }, { count: 2 }, {}, { count: 2 }],
    rateStat: { excellentRate: 0.6, goodRate: 0, passRate: 0.4, lowRate: 0 },
  })
})

it('compares exams by their day, with the columns that the teacher has chosen', async () => {
  const { id: classId, pupils } = newClass('甲\n乙')
  const [first, second] = pupils
  // Without an id the record belongs to no pupil of the class, and the comparison has to know him
  // by name and number.
  const guest = { name: '丙' }
  const { id: later } = await publish({
    classId,
    name: '期中',
    day: 20,
    rows: [
      [first, { 英语: 90 }],
      [guest, { 英语: 95 }],
    ],
  })
  // Published second though its day is earlier, so an order by publication would fail the checks
  // below.
  const { id: earlier } = await publish({
    classId,
    name: '月考',
    day: 5,
    rows: [
      [second, { 外语: 70, 数学: 60 }],
      [first, { 外语: 80, 数学: null }],
    ],
  })
  // Neither subject is on both sheets: the earlier one calls its column 外语, and the later one has
  // no 数学.
  const choice = { classId, subjects: ['英语', '数学'], sheetIds: [later, earlier] }

  const { data: sheets } = await call('GET', `${path}/analysis/sheetList/${classId}`)
  expect(sheets.map(({ id }: { id: string }) => id)).toEqual([later, earlier])
  // Each name occurs once, so the order is that of first appearance, starting with the sheet that
  // the request names first.
  expect((await call('POST', `${path}/analysis/subject/list`, choice)).data.subjects).toEqual([
    '英语',
    '外语',
    '数学',
  ])
  const { data: validation } = await call('POST', `${path}/analysis/compare/validate`, choice)
  expect(validation).toEqual({
    canCompare: false,
    mappingRequired: [
      {
        sheetId: earlier,
        sheetName: '月考',
        missingSubject: '英语',
        availableColumns: ['外语', '数学'],
      },
      { sheetId: later, sheetName: '期中', missingSubject: '数学', availableColumns: ['英语'] },
    ],
  })

  // Only 英语 gets a column for the earlier sheet. 数学 stays unmapped, which leaves gaps in its trend
  // and doesn't fail the request.
  const columnMapping = { 英语: { [earlier]: '外语' } }
  const { data } = await call('POST', `${path}/analysis/compare`, { ...choice, columnMapping })
  const [english, maths] = data.trendData
  expect(english.sheetSequence.map(({ id }: { id: string }) => id)).toEqual([earlier, later])
  // The pupils of the latest exam come first in the order of its table, then 乙, who is only in the
  // earlier one. Scores and ranks run from the earlier exam to the later: 甲 is first with 80
  // against 70, then second with 90 against 95.
  expect(english.studentTrends).toEqual([
    { studentId: first.id, studentName: '甲', scores: [80, 90], ranks: [1, 2] },
    { studentId: null, studentName: '丙', scores: [null, 95], ranks: [null, 1] },
    { studentId: second.id, studentName: '乙', scores: [70, null], ranks: [2, null] },
  ])
  // 甲 was absent, so 60 is the only score in 数学 and ranks first.
  expect(maths.studentTrends[2]).toMatchObject({ scores: [60, null], ranks: [1, null] })

  const foreign = { ...choice, classId: newClass('丁').id }
  expect((await call('POST', `${path}/analysis/compare`, foreign)).code).toBe(400)
})
