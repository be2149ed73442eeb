/*
 * Checks the text a card shows for a record, and the state tag it carries, across the kinds of
 * task. Entries are built with just the fields a case needs, passed to cardContentOf, and compared
 * with the expected labels. The first table covers title, counts, rate, time and type; the second
 * covers the state alone. Because states depend on deadlines, the clock is fixed before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { TaskKind } from '@/api/homework/taskKind'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { cardContentOf } from './cardContent'

const createTime = '2026-03-05 08:00:00'
/**
 * Both deadlines are named relative to the fixed clock below, so the three values have to be
 * changed together.
 */
const yesterday = '2026-03-09 18:00:00'
const tomorrow = '2026-03-11 18:00:00'
// Months count from zero here, so this is noon on 10 March 2026 in local time, between the two
// deadlines above.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 10, 12) }))

/**
 * The record is spread last, so a case can override the default id or creation time. The cast
 * allows records that lack required fields, which is how the fallbacks are reached.
 */
const item = (dataType: number, field: string, record: object) =>
  ({ dataType, [field]: { id: '1', createTime, ...record } }) as unknown as HomeworkTaskItem

// The expected texts are title, count, rate, time and type, in that order. A missing submitNum
// shows as blank for essay homework, hence 已提交 /42, while a submitNum of 0 stays visible as 0/0.
// Missing totals become 0 and empty rates become 0%.
it.each([
  {
    of: item(TaskKind.essayHomework, 'homeworkInfo', {
      type: 0,
      questionInfo: { subject: 'Chinese' },
      totalNum: 42,
    }),
    shows: ['', '已提交 /42', '提交率 0%', '03-05 08:00', '语文作文作业'],
  },
  {
    of: item(TaskKind.essayHomework, 'homeworkInfo', { type: 0, questionInfo: null, submitNum: 1 }),
    shows: ['', '已提交 1/0', '提交率 0%', '03-05 08:00', '作文作业'],
  },
  {
    of: item(TaskKind.wordHomework, 'homeworkInfo', {
      type: 1,
      correctType: 'Dictation',
      submitNum: 12,
    }),
    shows: ['', '已提交 12/0', '提交率 0%', '03-05 08:00', '词语听写'],
  },
  {
    of: item(TaskKind.wordHomework, 'homeworkInfo', {
      type: 1,
      correctTypeStr: '古诗填空',
      submitNum: 0,
    }),
    shows: ['古诗填空', '已提交 0/0', '提交率 0%', '03-05 08:00', '古诗填空'],
  },
  {
    of: item(TaskKind.scoreSheet, 'sheetInfo', { viewed: 3, unviewed: 37, viewedRate: '8%' }),
    shows: ['成绩单', '已查看 3/37', '查看率 8%', '03-05 08:00', '私密成绩'],
  },
  {
    of: item(TaskKind.classComment, 'commentInfo', {
      theme: '期中评语',
      viewed: null,
      viewedRate: '',
    }),
    shows: ['期中评语', '已查看 0/0', '查看率 0%', '03-05 08:00', '班级评语'],
  },
  {
    of: item(TaskKind.commonHomework, 'smartHomeworkInfo', {
      submitNum: 9,
      totalNum: 38,
      submitRate: '24%',
    }),
    shows: ['普通作业', '已提交 9/38', '提交率 24%', '03-05 08:00', '普通作业'],
  },
  {
    of: item(TaskKind.smartHomework, 'smartHomeworkInfo', { submitRate: 0 }),
    shows: ['AI批改作业', '已提交 0/0', '提交率 0%', '03-05 08:00', 'AI批改作业'],
  },
  {
    of: item(TaskKind.checkin, 'checkinInfo', { publishTime: createTime }),
    shows: ['打卡', '已打卡 —', '打卡率 —', '03-05 08:00', '打卡'],
  },
  {
    of: item(TaskKind.checkin, 'checkinInfo', {
      title: '晨读',
      startDate: '2026-03-01',
      endDate: '2026-03-21',
      latestDayTotal: 42,
      latestDaySubmitted: 35,
      latestDayRate: '83%',
    }),
    shows: ['晨读', '已打卡 35/42', '打卡率 83%', '2026-03-01 至 2026-03-21', '打卡'],
  },
  {
    of: item(TaskKind.scanHomework, 'scanHomeworkInfo', {
      submittedCount: 38,
      totalNum: 42,
      submitRate: '90%',
    }),
    shows: ['扫码作业', '已提交 38/42', '提交率 90%', '03-05 08:00', '扫码作业'],
  },
])('an entry of kind $of.dataType shows $shows', ({ of, shows }) => {
  const { title, count, rate, time, type } = cardContentOf(of)!
  // The slash is left out only when there is no total, as for a check-in without figures for its
  // latest day, which reads 已打卡 —. A total of 0 is still printed.
  const total = count.total === undefined ? '' : `/${count.total}`
  const counted = `${count.label} ${count.done}${total}`
  expect([title, counted, `${rate.label} ${rate.value}`, time, type]).toEqual(shows)
})

/**
 * AI-graded and hand-marked homework state their publication in this string, whereas essay and
 * word homework use the boolean published.
 */
const published = { publishStatus: 'Published' }
const unpublished = { publishStatus: 'Un_Publish' }

// Rows hold kind, record field, record and expected label. Being unpublished outranks a deadline
// that has passed, and a passed deadline outranks the number of missing works. With nothing left
// to submit and no deadline, hand-marked homework loses its tag while AI-graded homework stays
// 进行中. A check-in with scheduled days shows progress such as 3/21天, but 0 scheduled days falls
// back to the plain word.
it.each([
  [TaskKind.essayHomework, 'homeworkInfo', { published: false, deadline: yesterday }, '未发布'],
  [TaskKind.essayHomework, 'homeworkInfo', { published: true }, '进行中'],
  [TaskKind.essayHomework, 'homeworkInfo', { published: true, deadline: 'unreadable' }, '进行中'],
  [TaskKind.wordHomework, 'homeworkInfo', { published: true, deadline: yesterday }, '已截止'],
  [TaskKind.scoreSheet, 'sheetInfo', {}, undefined],
  [TaskKind.commonHomework, 'smartHomeworkInfo', { ...unpublished, deadline: yesterday }, '未发布'],
  [
    TaskKind.commonHomework,
    'smartHomeworkInfo',
    { ...published, deadline: tomorrow, unSubmitNum: 3 },
    '进行中',
  ],
  [
    TaskKind.commonHomework,
    'smartHomeworkInfo',
    { ...published, deadline: yesterday, unSubmitNum: 3 },
    '已截止',
  ],
  [TaskKind.commonHomework, 'smartHomeworkInfo', { ...published, unSubmitNum: 0 }, undefined],
  [TaskKind.smartHomework, 'smartHomeworkInfo', { ...unpublished, deadline: yesterday }, '未发布'],
  [TaskKind.smartHomework, 'smartHomeworkInfo', { ...published, unSubmitNum: 0 }, '进行中'],
  [
    TaskKind.smartHomework,
    'smartHomeworkInfo',
    { ...published, deadline: tomorrow, unSubmitNum: 0 },
    undefined,
  ],
  [
    TaskKind.smartHomework,
    'smartHomeworkInfo',
    { ...published, deadline: yesterday, unSubmitNum: 0 },
    '已截止',
  ],
  [TaskKind.checkin, 'checkinInfo', { status: 'NOT_STARTED' }, '未开始'],
  [TaskKind.checkin, 'checkinInfo', { status: 'NOT_STARTED', scheduledDays: 14 }, '0/14天'],
  [
    TaskKind.checkin,
    'checkinInfo',
    { status: 'IN_PROGRESS', openedDays: 3, scheduledDays: 21 },
    '3/21天',
  ],
  [
    TaskKind.checkin,
    'checkinInfo',
    { status: 'IN_PROGRESS', openedDays: 3, scheduledDays: 0 },
    '进行中',
  ],
  [TaskKind.checkin, 'checkinInfo', { status: 'FINISHED' }, '已结束'],
  [TaskKind.checkin, 'checkinInfo', { status: 'PAUSED', scheduledDays: 3 }, undefined],
])('the state of kind %i with %s %o is %s', (kind, field, record, label) => {
  // The optional chaining lets undefined stand for a card without a tag, as with score sheets or
  // the unknown status PAUSED.
  expect(cardContentOf(item(kind, field, record))!.state?.label).toBe(label)
})

// The kind alone is not enough: the content is chosen by which record is present.
it('is undefined for an entry without its record', () => {
  expect(cardContentOf({ dataType: TaskKind.scoreSheet })).toBeUndefined()
})
