// @vitest-environment node
import { expect, it } from 'vitest'
import { pupilsOf } from '@service/school/classes'
import { sampleClasses } from '@service/school/samples'
import { startTestService } from '@service/testing'

const { server, call, colleague } = await startTestService()
const { sunflowers, poplars } = sampleClasses(server)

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
  expect((await colleague('POST', '/user/checkin/task/create', task)).code).toBe(1002)
  const created = (await call('POST', '/user/checkin/task/create', task)).data
  expect(created).toHaveLength(2)
  const { checkInId } = created[0]
  const detail = async () => (await call('GET', `/user/checkin/task/detail/${checkInId}`)).data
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
  expect((await checkIn(days[1].id, [first])).code).toBe(400)
  expect((await checkIn(days[0].id, [first])).data.successCount).toBe(1)
  expect((await checkIn(days[0].id, [first, second, stranger])).data).toEqual({
    successCount: 1,
    skippedCount: 2,
    skipped: [
      { studentName: first.name, reason: '当天已打卡' },
      { studentName: null, reason: '已不在班级中' },
    ],
  })
  expect(await detail()).toMatchObject({ latestDaySubmitted: 2 })
})
