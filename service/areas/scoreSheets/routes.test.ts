// @vitest-environment node
import { read, utils } from '@e965/xlsx'
import { expect, it, vi } from 'vitest'
import type { EditedRecord, SheetDraft } from '@/api/scores/sheets'
import { parents } from '@service/areas/classes/parents'
import { addClass, classes, pupilsOf } from '@service/school/classes'
import { readRoster } from '@service/school/readRoster'
import { sampleAccounts } from '@service/school/samples'
import { startTestService, timeToDraw } from '@service/testing'

/**
 * The tests share this one service and its state, so each makes classes of its own instead of
 * counting on an empty start.
 */
const { server, call, colleague } = await startTestService({ clockSpeed: 100 })
const path = '/user/private-score/sheet'

/**
 * Each line of a roster holds a name and a number. The sample teacher becomes the creator because
 * the routes look the class up for the teacher who calls.
 */
function newClass(roster: string) {
  const creatorId = sampleAccounts(server).teacher.id
  const fields = { creatorId, name: '', grade: 'GRADE_3', classNum: '1班' }
  const { id } = addClass(server.state, fields, readRoster(roster))
  return { id, pupils: pupilsOf(server.state, id) }
}

/**
 * With these levels 90.5 is an A and 89.5 a B, while exactly 100 gets the full label instead of a
 * letter.
 */
const subject = (name: string, sort: number) => ({
  subject: name,
  fullScore: 100,
  analysisRule: null,
  sort,
  scoreLevel: {
    subjectName: name,
    fullScore: 100,
    fullLabel: '满分',
    levels: [
      { label: 'A', minScore: 90 },
      { label: 'B', minScore: 0 },
    ],
  },
})

/** Null: absent. */
const row = (
  [语文, 数学]: Array<number | null>,
  { id, name, studentNo = '' }: { id?: string; name: string; studentNo?: string },
): EditedRecord => ({
  studentId: id ?? null,
  studentName: name,
  studentNo,
  items: Object.entries({ 语文, 数学 }).map(([name, score]) => ({
    subject: name,
    score: score ?? 0,
    isAbsent: score === null,
  })),
})

/**
 * levelScope and levelSubjects are both set, so that a report carries a level for the total and
 * one for each subject.
 */
const draftOf = (classId: string, records: EditedRecord[], changes = {}): SheetDraft => ({
  sheetId: null,
  classId,
  step: 3,
  name: '月考',
  examTime: new Date(2026, 2, 5).getTime(),
  subjects: [subject('语文', 0), subject('数学', 1)],
  records,
  requireSignature: true,
  levelScope: 'ALL',
  levelSubjects: ['语文', '数学'],
  statConfig: {
    showSubjectScore: true,
    showTotalScore: true,
    showClassRank: true,
    showSubjectAvg: true,
    showSubjectMax: true,
    showSubjectRank: true,
  },
  ...changes,
})

/**
 * Saving comes first because publishing needs a stored sheet that already has records. The draft
 * has no sheetId, so each use makes a new sheet.
 */
async function publish(draft: SheetDraft) {
  const { data } = await call('POST', `${path}/draft/save`, draft)
  expect((await call('POST', `${path}/${data.sheetId}/publish`, draft)).data).toBe(true)
  return data.sheetId as string
}

/**
 * The records come in the order of the table, and the tests pick and compare them by position.
 */
const recordsIn = async (id: string) => (await call('GET', `${path}/${id}`)).data.records

it('computes every figure without the pupils who were absent', timeToDraw, async () => {
  const { id: classId, pupils } = newClass('甲 01\n乙 02\n丙 03\n丁 04\n戊 05')
  // One row for each pupil from 甲 to 戊. They hold a tie at 90.5, a pupil absent from one subject
  // and one absent from both.
  const scores = [
    [100, 80],
    [90.5, 89.5],
    [90.5, null],
    [60, 70],
    [null, null],
  ]
  const id = await publish(
    draftOf(
      classId,
      pupils.map((pupil, index) => row(scores[index], pupil)),
    ),
  )
  // Each report becomes one flat row: total, class rank, level of the total, then the items in the
  // order of the subjects.
  const reports = (await recordsIn(id)).map(async (record: { id: string }) => {
    const { data } = await call('GET', `${path}/${id}/record/${record.id}`)
    const { totalScore, classRank, totalLevel } = data.recordVO
    return [totalScore, classRank, totalLevel, ...data.items]
  })
  // A tie leaves a gap in the ranks: two totals of 180 are both 1, so 130 is 3. The total of 180
  // out of 200 is 90 % and just an A. 丙 has an A with 90.5 because the missed subject does not
  // count towards the full score. For 戊 the level is undefined, since JSON leaves out a key
  // without a value, while total and rank are sent as null.
  const item = (level: string | null, avgScore: number, maxScore: number, subjectRank: unknown) =>
    expect.objectContaining({ level, avgScore, maxScore, subjectRank })
  // (100 + 90.5 + 90.5 + 60) / 4 = 85.25; (80 + 89.5 + 70) / 3 = 79.83
  expect(await Promise.all(reports)).toEqual([
    [180, 1, 'A', item('满分', 85.25, 100, 1), item('B', 79.83, 89.5, 2)],
    [180, 1, 'A', item('A', 85.25, 100, 2), item('B', 79.83, 89.5, 1)],
    [90.5, 4, 'A', item('A', 85.25, 100, 2), item(null, 79.83, 89.5, null)],
    [130, 3, 'B', item('B', 85.25, 100, 4), item('B', 79.83, 89.5, 3)],
    [null, null, undefined, item(null, 85.25, 100, null), item(null, 79.83, 89.5, null)],
  ])

  expect((await call('GET', `${path}/${id}/excel`)).data).toBe(true)
  // The file is not ready when the export route answers. waitFor repeats the request as long as an
  // expectation in it throws, and so waits for the first entry to be completed.
  const address = await vi.waitFor(async () => {
    const body = { pageNo: 1, pageSize: 1 }
    const { data } = await call('POST', '/user/record/export/batch/record', body)
    expect(data.records[0]).toMatchObject({ name: '月考', status: 'Completed' })
    return data.records[0].zipUrl
  }, timeToDraw)
  const { Sheets } = read(Buffer.from(await (await fetch(address)).arrayBuffer()))
  // `header: 1` gives plain arrays instead of objects. Row 0 is the heading and rows 1 to 5 are
  // the pupils, so 3 is 丙; row 8 holds the medians. In 数学 the middle of 70, 80 and 89.5 is 80.
  const table = utils.sheet_to_json<unknown[]>(Object.values(Sheets)[0], { header: 1 })
  expect(table[0]).toEqual(['学生姓名', '学号', '语文', '数学', '总分', '排名', '家长查阅'])
  expect(table[3]).toEqual(['丙', '03', 90.5, '缺考', 90.5, 4, '未查看'])
  // The median of 60, 90.5, 90.5, 100 and of 90.5, 130, 180, 180.
  expect(table[8].filter((cell) => typeof cell === 'number')).toEqual([90.5, 80, 155])
})

it('keeps what parents have read and signed when the table is edited', async () => {
  const { id: classId, pupils } = newClass('甲 01\n乙 02')
  // Two guests with the same name and neither id nor number, so that only their order tells them
  // apart.
  const typed = { name: '丙' }
  const draft = draftOf(classId, [
    row([1, 1], pupils[0]),
    row([2, 2], pupils[1]),
    row([3, 3], typed),
    row([4, 4], typed),
  ])
  const id = await publish(draft)
  const [first, second, third, fourth] = await recordsIn(id)
  const signs = { signs: true }
  // Leaves one record of a pupil and one of a guest read and signed, and one of each unread.
  for (const { id: recordId } of [first, fourth]) {
    expect((await call('POST', `/family/score-record/${recordId}/read`, signs)).code).toBe(200)
  }

  // The first pupil has got another name and class, the second is gone, the others have changed places.
  pupils[0].classId = newClass('').id
  // The first pupil must be found by id despite the new name and class, and the two 丙 by name, the
  // first one sent taking the first one stored. 丁 matches nobody and must get a new record, not
  // the one that 乙 leaves behind.
  const records = [
    row([3, 30], typed),
    row([4, 40], typed),
    row([9, 9], { name: '丁' }),
    row([1, 10], { ...pupils[0], name: '甲甲' }),
  ]
  expect((await call('POST', `${path}/${id}/edit`, { ...draft, records })).data).toBe(true)
  const edited = await recordsIn(id)
  expect(edited[3].studentId).toBe(pupils[0].id)
  expect(edited.map((record: { id: string }) => record.id)).toEqual([
    third.id,
    fourth.id,
    expect.not.stringMatching(second.id),
    first.id,
  ])
  // The list follows the edited table, so the guest now comes before the pupil.
  const { data: viewed } = await call('POST', `${path}/${id}/record/list`, { status: 'VIEWED' })
  expect(viewed).toEqual([
    expect.objectContaining({ id: fourth.id, signatureTime: expect.any(String) }),
    expect.objectContaining({ id: first.id, studentName: '甲甲' }),
  ])

  // This parent must not raise successCount, because the pupil's record has been read already. The
  // two unread records belong to the guests 丙 and 丁, who have no pupilId and are therefore
  // skipped.
  const parent = { identityName: '妈妈', nickName: '', phone: '', avatar: '', bindTime: '' }
  parents(server.state).add({ ...parent, pupilId: pupils[0].id })
  expect((await call('POST', `${path}/${id}/remind`)).data).toEqual({
    successCount: 0,
    skipCount: 2,
  })
})

it('has a draft until it is published, and then a sheet in all lists', async () => {
  const { id: classId, pupils } = newClass('甲 01')
  const draft = draftOf(classId, [row([1, 2], pupils[0])])
  const draftIn = async () => (await call('GET', `${path}/hasDraft/${classId}`)).data
  // Some entries carry the id of the sheet inside sheetInfo, others are the sheet's own card. The
  // large page makes sure that a missing id means not listed, and not merely on a later page.
  const listed = async (list: string) => {
    const { data } = await call('POST', list, { pageSize: 1000 })
    return data.records.map((entry: { id?: string; sheetInfo?: { id: string } }) =>
      entry.sheetInfo ? entry.sheetInfo.id : entry.id,
    )
  }
  const lists = [`${path}/page`, '/user/homework/task/homePage', '/user/homework/task/page']

  expect(await draftIn()).toBeNull()
  const { sheetId, recordId } = (await call('POST', `${path}/draft/save`, draft)).data
  expect(await draftIn()).toBe(sheetId)
  // Saving with the sheetId must change the same sheet and keep the pupil's record, so both ids
  // stay as they were.
  const again = (await call('POST', `${path}/draft/save`, { ...draft, sheetId })).data
  expect(again).toEqual({ sheetId, recordId })
  for (const list of lists) expect(await listed(list)).not.toContain(sheetId)
  expect((await colleague('GET', `${path}/${sheetId}`)).code).toBe(1002)

  await call('POST', `${path}/${sheetId}/publish`, draft)
  expect(await draftIn()).toBeNull()
  // A published sheet cannot go back to being a draft.
  expect((await call('POST', `${path}/draft/save`, { ...draft, sheetId })).code).toBe(400)
  for (const list of lists) expect(await listed(list)).toContain(sheetId)
  // Without its class a sheet must also leave the homework lists, not only the list of score
  // sheets.
  classes(server.state).delete(classId)
  for (const list of lists) expect(await listed(list)).not.toContain(sheetId)
})
