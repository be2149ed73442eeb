/*
 * Runs the functions that interpret scan records, and the list of candidates built on them,
 * against one small roster. In it the number 01 exists in classes a and b, and 40 only in b. A
 * card with 01 therefore stays open between two pupils, while one with 40 points to a single pupil
 * and class. The records are bare objects with just the fields that a case needs, so a missing
 * field is often the point of the case.
 */
import { expect, it } from 'vitest'
import type { ExamScanRecord } from '@/api/answerCards/examCards'
import { assignCandidates } from './assignCandidates'
import {
  collectCrossClassNotices,
  countScanned,
  doubledRecords,
  filterRecordsByClass,
  isAssignable,
  isRecordInProgress,
  recordMetaText,
  recordScoreText,
  recordTone,
  scanRecordId,
  scanStatusLabel,
  unclearText,
  type ExamRosterEntry,
} from './scanRecords'

/**
 * The id is the class followed by the number: pupil 01 of class a has the id `a01` and the key
 * `a:a01`.
 */
const pupil = (classId: string, studentNo: string, name: string): ExamRosterEntry => ({
  key: `${classId}:${classId}${studentNo}`,
  studentId: `${classId}${studentNo}`,
  studentNo,
  name,
  classId,
})
const roster = [pupil('a', '01', '李明'), pupil('b', '01', '王芳'), pupil('b', '40', '张一诺')]

// The columns are the status, its label, the tone, whether it is under way, and whether the card
// can be assigned. A failed scan can't be assigned, but a failed grading can. `export_running` has
// no label of its own and falls back to the finished one, though its tone is still pending.
it.each([
  ['scan_pending', '排队中', 'pending', true, false],
  ['ai_running', '批改中', 'pending', true, false],
  ['ai_failed', '处理失败', 'error', false, true],
  ['scan_failed', '处理失败', 'error', false, false],
  ['layout_pending', '待确认版式', 'error', false, false],
  ['success', '已完成', 'done', false, true],
  ['export_running', '已完成', 'pending', true, false],
])('a record with the status %s', (status, label, tone, isUnderWay, canAssign) => {
  const record = { status, result: { summary: { score: 8 } } }
  // The summary has no total, hence `8/--`. While the layout is unconfirmed, even the score that
  // is there stays hidden.
  expect([
    scanStatusLabel(record),
    recordTone(record),
    isRecordInProgress(record),
    isAssignable(record, roster),
    recordScoreText(record),
  ]).toEqual([label, tone, isUnderWay, canAssign, status === 'layout_pending' ? '--' : '8/--'])
  // Without a roster there is nobody to choose.
  expect(isAssignable(record, [])).toBe(false)
})

it('finds the id and the number wherever they stand', () => {
  expect(scanRecordId({ id: '1', scanResultId: '2' })).toBe('2')
  // No pupil has 88, so the count 0 picks the first text; one pupil has 40, and the count 1 picks
  // the second.
  expect(recordMetaText({ studentNo: ' 88 ' }, roster)).toBe('88 · 不在名单')
  expect(recordMetaText({ result: { recognizedStudentNo: '40' } }, roster)).toBe('40 · 待归类')
  // With a pupil's id the number stands alone, even if the roster doesn't have it.
  expect(recordMetaText({ studentId: '7', studentNo: '88' }, roster)).toBe('88')
  expect(recordMetaText({}, roster)).toBe('未识别考号')
})

it('leaves it to the teacher whose card it is when classes share its number', () => {
  const record = { id: '1', status: 'success', studentNo: '01' }
  expect([isAssignable(record, roster), recordMetaText(record, roster)]).toEqual([
    true,
    '01 · 多人同号',
  ])
  expect(unclearText(record, roster)).toContain('多名学生的考号都是 01')
  // Once the record names a pupil, it can't be assigned any more unless it is marked as doubled.
  expect(isAssignable({ ...record, studentId: 'a01' }, roster)).toBe(false)
  // Another card with that number may be anybody's of them.
  const offered = assignCandidates(record, [record, { ...record, id: '2' }], roster, '')
  expect(offered.map(({ name, isOccupied }) => [name, isOccupied])).toEqual([
    ['李明', false],
    ['王芳', false],
    ['张一诺', false],
  ])
})

it('shows the cards of a class, and those that may be of any', () => {
  const records = [
    { id: 'both', studentNo: '01' },
    { id: 'only b', studentNo: '40' },
    { id: 'filed', classId: 'a', studentNo: '40' },
    { id: 'unknown' },
  ]
  // Class a leaves out only the second record, whose number 40 resolves to class b. The third has
  // the same number, but its own `classId` goes first. The others resolve to no class and are
  // shown under every one.
  const shown = filterRecordsByClass(records, 'a', roster).map(scanRecordId)
  expect(shown).toEqual(['both', 'filed', 'unknown'])
  expect(countScanned(records)).toBe(4)
  const owners = ['a01', 'b01', 'b01']
  // Two cards of `b01` count as one pupil, which makes two with `a01`. Records without a pupil's
  // id count one by one, as above.
  expect(countScanned(owners.map((studentId) => ({ studentId, studentNo: '01' })))).toBe(2)
})

it('lets the teacher give a card to a pupil who has joined the class since', () => {
  const record = { status: 'success', studentNo: '40' }
  expect(isAssignable(record, roster)).toBe(true)
  expect(unclearText(record, roster)).toBe('识别为 40，请对照卷面姓名选择')
})

it('doubts all cards of a pupil, of which one may be a classmate’s', () => {
  const card = { status: 'success', studentId: 'a01', studentNo: '01' }
  const records: ExamScanRecord[] = [
    { ...card, id: '1' },
    { ...card, id: '2', status: 'ai_running' },
    // Photographed again after it had failed.
    { id: '3', status: 'ai_failed', studentId: 'b01' },
    { id: '4', status: 'success', studentId: 'b01' },
    { id: '5', status: 'success' },
    { id: '6', status: 'success' },
  ]
  // Card 4 is not doubled, because 3 has failed and doesn't count. Cards 5 and 6 have no pupil's
  // id, which must not be taken for the same pupil.
  expect([...doubledRecords(records)].map(scanRecordId)).toEqual(['1', '2'])
  // Being doubled lifts only the rule about the pupil's id; a card that is still being graded
  // can't be assigned.
  expect(isAssignable(records[1], roster, true)).toBe(false)
  expect(isAssignable(card, roster, true)).toBe(true)
  expect(unclearText(card, roster)).toContain('该学生有多份答卷')
})

it('offers pupils without a number last, and takes no card for theirs', () => {
  const records: ExamScanRecord[] = [{ id: 'target' }, { id: '1', classId: 'b' }]
  const pupils = [pupil('b', '', '赵六'), ...roster]
  const offered = assignCandidates(records[0], records, pupils, '')
  // Card 1 has no number either. If two empty numbers matched, this pupil would seem to have a
  // card already.
  expect(offered.at(-1)).toMatchObject({ name: '赵六', isOccupied: false })
  expect(recordMetaText({ studentNo: '40' }, pupils)).toBe('40 · 待归类')
})

it('tells once which cards were filed under another class', () => {
  const result = { classId: 'b', studentId: 'b40', studentName: '张一诺' }
  const records: ExamScanRecord[] = [
    { id: '1', status: 'ai_pending', result },
    { id: '2', status: 'scan_running', result },
    { id: '3', status: 'success', classId: 'b' },
    { id: '4', status: 'success', result: { ...result, classId: 'a' } },
  ]
  const pending = new Map(['1', '2', '3', '4', 'late'].map((id) => [id, 'a']))
  const collect = () => collectCrossClassNotices(records, pending, (id) => `${id}班`)
  // Only card 1 gives a notice: 2 is still being scanned, 3 has no pupil in its result, and 4 was
  // filed under the chosen class a.
  expect(collect()).toEqual(['已识别为b班 张一诺，已记入该班'])
  // Cards 3 and 4 are taken out without a notice. `late` stays, as no record with that id has come
  // yet.
  expect([...pending.keys()]).toEqual(['2', 'late'])
  expect(collect()).toEqual([])
})

it('offers the pupils of the class first, and in it those without a card', () => {
  const target = { id: 'target', classId: 'b' }
  const records: ExamScanRecord[] = [target, { id: '1', classId: 'b', studentNo: '01' }]
  const offer = (search: string) =>
    assignCandidates(target, records, roster, search).map(({ name, isOccupied }) => [
      name,
      isOccupied,
    ])
  // Card 1 belongs to class b, so it occupies only the 01 of that class.
  expect(offer('')).toEqual([
    ['张一诺', false],
    ['王芳', true],
    // The same number in another class.
    ['李明', false],
  ])
  expect(offer(' 40 ')).toEqual([['张一诺', false]])
  expect(offer('赵')).toEqual([])
})
