// @vitest-environment node
import { read, utils } from '@e965/xlsx'
import JSZip from 'jszip'
import { afterEach, describe, expect, it, vi } from 'vitest'
import type { CheckinRankBoard } from '@/api/checkin/checkinRanks'
import type { CheckinDay, CheckinSubmitInfo } from '@/api/checkin/checkinRecords'
import { day, localDate } from '@service/core/clock'
import { pupilsOf } from '@service/school/classes'
import { givenTo, sampleClasses } from '@service/school/samples'
import { startTestService, timeToDraw } from '@service/testing'
import { addCheckin, openedDaysOf } from './homework'
import { sampleCheckins } from './samples'
import { dateAfter, weekdayOf } from './schedule'

/**
 * The tests share one service and its state, so a task made in one is still there in the next.
 * They therefore look at their own task or at the samples.
 */
const { server, call, colleague } = await startTestService()
const { sunflowers, poplars } = sampleClasses(server)
// Puts back the clock that a test moves on; otherwise later tests would run a day ahead.
afterEach(() => vi.restoreAllMocks())

/**
 * Three days in a row from the day of creation: without a publishTime the first opens at once, and
 * all seven weekdays count.
 */
const task = {
  classIds: [sunflowers.id, poplars.id],
  title: '每日一诗',
  subject: '打卡',
  description: '背一首诗',
  submitType: 'UNLIMITED',
  publishTime: null,
  targetDays: 3,
  weekdays: [1, 2, 3, 4, 5, 6, 7],
  allowLateSubmit: true,
  enablePetReward: true,
  enableRank: false,
  reminderTime: '19:30',
  attachments: [],
}

it('runs a task that is published to two classes', async () => {
  // The colleague can't use these classes and gets the same code that findDay gives for a day out
  // of reach.
  expect((await colleague('POST', '/user/checkin/task/create', task)).code).toBe(1002)
  const created = (await call('POST', '/user/checkin/task/create', task)).data
  expect(created).toHaveLength(2)
  const { checkInId } = created[0]
  const detail = async () => (await call('GET', `/user/checkin/task/detail/${checkInId}`)).data
  // 42 is the size of the sunflowers class. classTabs lists the tasks that were created together,
  // this one included.
  expect(await detail()).toMatchObject({
    id: checkInId,
    version: 1,
    status: 'IN_PROGRESS',
    openedDays: 1,
    scheduledDays: 3,
    latestDayTotal: 42,
    latestDaySubmitted: 0,
    classTabs: created,
  })
  const days = (await call('GET', `/user/checkin/task/day/list/${checkInId}`)).data
  expect(days.map((day: { submitAction: string }) => day.submitAction)).toEqual([
    'SUBMIT',
    'NOT_OPEN',
    'NOT_OPEN',
  ])

  const [first, second] = pupilsOf(server.state, sunflowers.id)
  const stranger = pupilsOf(server.state, poplars.id)[0]
  const checkIn = async (dayId: string, pupils: Array<{ id: string }>) =>
    call('POST', '/user/checkin/record/agentSubmit', {
      checkInDayId: dayId,
      studentIds: pupils.map(({ id }) => id),
    })
  // A day that has not opened refuses the whole request, whereas a pupil who can't be checked in
  // is merely skipped.
  expect((await checkIn(days[1].id, [first])).code).toBe(400)
  expect((await checkIn(days[0].id, [first])).data.successCount).toBe(1)
  // Of the three, first has a work from the call before and stranger is in the other class, which
  // leaves second.
  expect((await checkIn(days[0].id, [first, second, stranger])).data).toEqual({
    successCount: 1,
    skippedCount: 2,
    skipped: [
      { studentName: first.name, reason: '当天已打卡' },
      { studentName: null, reason: '已不在班级中' },
    ],
  })
  // One work each for first and second; the skipped entries added none.
  expect(await detail()).toMatchObject({ latestDaySubmitted: 2 })
})

it('keeps the days that have opened when a task is changed', async () => {
  const [{ checkInId }] = (await call('POST', '/user/checkin/task/create', task)).data
  // A day later the second of the three days has opened too, so two days are fixed by the time of
  // the change.
  const tomorrow = server.clock.now() + day
  vi.spyOn(server.clock, 'now').mockReturnValue(tomorrow)
  // The single weekday lies three days after the new today, so the two days still to be placed
  // fall 3 and 10 days ahead. That is where the 10 in endDate comes from.
  const weekday = weekdayOf(dateAfter(localDate(tomorrow), 3))
  const schedule = { checkInId, publishTime: null, targetDays: 4, weekdays: [weekday] }
  const endDate = dateAfter(localDate(tomorrow), 10)
  const preview = await call('POST', '/user/checkin/task/schedule/preview', schedule)
  // Two of the four days have opened and two remain. The old end is the third day of the first
  // schedule, one day after the new today.
  expect(preview.data).toEqual({
    endDate,
    targetDays: 4,
    openedDays: 2,
    remainingDays: 2,
    oldEndDate: dateAfter(localDate(tomorrow)),
  })

  const update = (changes: object) =>
    call('PUT', `/user/checkin/task/update/${checkInId}`, {
      ...task,
      ...schedule,
      classIds: [],
      title: '每日两诗',
      description: '背两首诗',
      version: 1,
      ...changes,
    })
  // Two days have opened already, so a target of one can't be met.
  expect((await update({ targetDays: 1 })).code).toBe(400)
  expect((await update({})).code).toBe(200)
  // The update before raised the version to 2 while this one still sends 1, like a form that was
  // opened before the change.
  expect((await update({ title: '另一位老师改的' })).code).toBe(409)

  const { data } = await call('GET', `/user/checkin/task/detail/${checkInId}`)
  expect(data).toMatchObject({ title: '每日两诗', version: 2, endDate, description: '背两首诗' })
  const days: CheckinDay[] = (await call('GET', `/user/checkin/task/day/list/${checkInId}`)).data
  // Opened days keep the description they opened with. The first is past its date but takes late
  // check-ins, the second is the new today, and the last two get the new text.
  expect(days.map(({ description, submitAction }) => [description, submitAction])).toEqual([
    ['背一首诗', 'LATE'],
    ['背一首诗', 'SUBMIT'],
    ['背两首诗', 'NOT_OPEN'],
    ['背两首诗', 'NOT_OPEN'],
  ])
})

describe('the check-ins of a day', () => {
  // Vitest runs the body of describe while it collects the tests, so the samples and their days
  // are there before the first test starts or moves the clock.
  const { running } = sampleCheckins(server)
  // Expects three opened days, the last of them today.
  const [, yesterday, today] = openedDaysOf(server, running)
  // Status 1 asks for the pupils who checked in, 2 for those who did not. A filter given to list
  // replaces these fields.
  const query = { checkInId: running.id, checkInDayId: today.id, status: 1 }
  const list = async (filter = {}): Promise<Required<CheckinSubmitInfo>> =>
    (await call('POST', '/user/checkin/record/submitInfo', { ...query, ...filter })).data

  it('get marks and comments, alone or many at once', async () => {
    // These works still wait for a comment, and the test needs at least two of them.
    const { list: pending, pendingCommentCount } = await list({ commentStatus: 1 })
    const [one, other] = pending!.map(({ submissionId }) => submissionId!)
    const comment = (checkInSubmissionIds: string[], fields: object) =>
      call('POST', '/user/checkin/record/comment', {
        checkInSubmissionIds,
        comment: null,
        ...fields,
      })
    const find = async (id: string) =>
      (await list()).list!.find(({ submissionId }) => submissionId === id)

    expect((await comment([one], { score: 'A', isExcellent: true })).code).toBe(200)
    // Two ids without a score: the A that the first work has just received must stay.
    await comment([one, other], {
      score: null,
      isExcellent: true,
      comment: { content: '读得好', attachFiles: [] },
    })
    expect(await find(one)).toMatchObject({ score: 'A', isExcellent: true, isCommented: true })
    expect((await find(other))?.comments?.[0].content?.content).toBe('读得好')
    // The first work was handled twice but leaves the pending ones once, hence 2 and not 3.
    expect((await list()).pendingCommentCount).toBe(pendingCommentCount - 2)

    // Sent alone, the fields count as the pupil's whole form, so the empty score takes the A away.
    await comment([one], { score: null, isExcellent: false })
    expect(await find(one)).toMatchObject({ score: '', isExcellent: false })
    const path = `/user/checkin/record/submission/${one}`
    // The colleague's attempt comes first, while the work still exists, so the refusal can't be
    // due to a missing work.
    expect((await colleague('DELETE', path)).code).toBe(1002)
    await call('DELETE', path)
    expect(await find(one)).toBeUndefined()
  })

  it('are found by what the app filters for', async () => {
    // The query asks for status 1, yet the counts cover all 42 pupils.
    const { submittedCount, notSubmittedCount, lateCount } = await list()
    expect(submittedCount + notSubmittedCount).toBe(42)
    expect((await list({ status: 2 })).list).toHaveLength(notSubmittedCount)
    expect(lateCount).toBe(0)
    // A name of one space must filter nobody out: the list is as long as the late count of the
    // whole class.
    const late = await list({ checkInDayId: yesterday.id, onlyLate: true, studentName: ' ' })
    expect(late.list).toHaveLength(late.lateCount)
    // Without this, an empty list and a count of zero would satisfy the line before.
    expect(late.lateCount).toBeGreaterThan(0)
  })

  it('are exported as a spreadsheet and an archive', timeToDraw, async () => {
    const excel = (await call('POST', '/user/checkin/export/excel', query)).data
    const { Sheets, SheetNames } = read(excel.base64, { type: 'base64' })
    const rows = utils.sheet_to_json<object>(Sheets[SheetNames[0]])
    // sheet_to_json takes the first row as keys, so the sheet must have at least two rows more
    // than there are check-ins.
    expect(rows.length).toBeGreaterThan((await list()).submittedCount)

    // A pupil whose first attachment is a picture is sure to have something in the archive.
    const name = (await list()).list!.find(({ attachments }) => attachments![0]?.type === 'IMAGE')
    const search = { ...query, studentName: name!.studentName }
    const media = (await call('POST', '/user/checkin/export/media', search)).data
    const { files } = await JSZip.loadAsync(media.base64, { base64: true })
    expect(Object.keys(files)[0]).toContain(name!.studentName)
    // The pupils found by status 2 have no works and so no files, which gives the message instead
    // of an archive.
    const nothing = await call('POST', '/user/checkin/export/media', { ...query, status: 2 })
    expect(nothing.data).toEqual({ base64: '', message: '没有可导出的图片和视频' })
  })
})

it('ranks the pupils by the days on which they checked in', async () => {
  const today = localDate(server.clock.now())
  // One day before this week, today, and one that has not opened and must not count.
  const { id } = addCheckin(server, {
    ...givenTo(sunflowers),
    name: '早睡',
    dates: [dateAfter(today, -7), today, dateAfter(today)],
  })
  const days: CheckinDay[] = (await call('GET', `/user/checkin/task/day/list/${id}`)).data
  const [first, second, third] = pupilsOf(server.state, sunflowers.id)
  const checkIn = (dayIndex: number, pupils: Array<{ id: string }>) =>
    call('POST', '/user/checkin/record/agentSubmit', {
      checkInDayId: days[dayIndex].id,
      studentIds: pupils.map((pupil) => pupil.id),
    })
  // After these two calls second has both opened days, first and third have one of two, and the
  // rest none.
  await checkIn(0, [second])
  await checkIn(1, [first, second, third])

  const board = async (week: boolean): Promise<CheckinRankBoard> =>
    (await call('GET', `/user/checkin/rank/list/${id}?week=${week}`)).data
  const { openedDays, list } = await board(false)
  expect(openedDays).toBe(2)
  // Two pupils share place 2, so the next one is fourth. Equal counts keep the order of the
  // roster, which puts first before third.
  expect(list!.slice(0, 4).map((entry) => [entry.rank, entry.studentId, entry.rate])).toEqual([
    [1, second.id, '100%'],
    [2, first.id, '50%'],
    [2, third.id, '50%'],
    [4, expect.anything(), '0%'],
  ])
  // Seven days ago lies before this week's Monday on whatever day the test runs, so today alone
  // remains.
  expect((await board(true)).openedDays).toBe(1)
  const record = (await call('GET', `/user/checkin/rank/student/${id}/${first.id}`)).data
  // The pupil missed the earlier day, and the undefined id is gone from the JSON.
  expect(record.map((entry: object) => 'checkInSubmissionId' in entry)).toEqual([false, true])
})
