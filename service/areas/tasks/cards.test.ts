// @vitest-environment node
import { expect, it } from 'vitest'
import { addCheckin } from '@service/areas/checkin/homework'
import { sampleCheckins } from '@service/areas/checkin/samples'
import { sampleClassComments } from '@service/areas/classComments/samples'
import { sampleCommonHomework } from '@service/areas/commonHomework/samples'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { sampleScanHomework } from '@service/areas/scanHomework/samples'
import { sampleScoreSheets } from '@service/areas/scoreSheets/samples'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { wordHomework } from '@service/areas/words/homework'
import { wordWorks } from '@service/areas/words/records'
import { sampleWordHomework } from '@service/areas/words/samples'
import { day, localDate } from '@service/core/clock'
import { addClass, pupilsOf } from '@service/school/classes'
import { readRoster } from '@service/school/readRoster'
import type { Homework } from '@service/school/homework/homework'
import { givenTo, sampleAccounts, sampleClasses } from '@service/school/samples'
import { forHomework } from '@service/school/works/works'
import { startTestService } from '@service/testing'

/**
 * One service for all tests here. What a test adds stays for the next ones, so the tests look for
 * a card by its id and never count the list.
 */
const { server, call } = await startTestService()

async function cardOf({ id }: { id: string }) {
  const search = { pageSize: 1000, includeCheckinScan: true }
  const { data } = await call('POST', '/user/homework/task/homePage', search)
  // The record's field depends on the kind, so all values of an entry are flattened: { dataType:
  // 2, homeworkInfo } gives 2 and the record. The bare number has no id and never matches.
  const records: Array<{ id?: string }> = data.records.flatMap(Object.values)
  return records.find((record) => record.id === id)
}

it('counts the pupils of the current roster, each once', async () => {
  const { state, clock } = server
  const creatorId = sampleAccounts(server).teacher.id
  const fields = { creatorId, name: '', grade: 'GRADE_3', classNum: '1班' }
  const schoolClass = addClass(state, fields, readRoster('甲\n乙\n丙\n丁'))
  // The fourth pupil, 丁, is left out and hands in nothing.
  const [twice, ungraded, moving] = pupilsOf(state, schoolClass.id)
  const homework = wordHomework.add(server, {
    ...givenTo(schoolClass),
    name: '听写',
    details: {
      generation: 2,
      questionType: 'Dictation',
      questionId: '',
      correctType: 'Dictation',
      correctTypeStr: '词语听写',
    },
  })
  // Four works from three pupils: the first pupil has two, which must count as one.
  for (const pupil of [twice, twice, ungraded, moving]) {
    wordWorks(state).add({
      ...forHomework(clock, homework, pupil),
      status: pupil === ungraded ? 'Uploaded' : 'Corrected',
      quesType: 'Dictation',
      userImgAnswerList: [],
      words: [],
    })
  }
  // Three of four pupils have handed in, which is 75%. Two of them are graded, since the work of
  // the ungraded pupil is only 'Uploaded'.
  expect(await cardOf(homework)).toMatchObject({
    className: '三年级1班',
    submitNum: 3,
    correctedNum: 2,
    totalNum: 4,
    submitRate: '75%',
  })

  // Changes the roster after the works were handed in. The work of the pupil who left must drop
  // out: two of three remain, and 66.7% is rounded to 67%.
  moving.classId = sampleClasses(server).poplars.id
  // The card has to show the new name too, so a label kept from the creation of the homework would
  // fail here.
  schoolClass.name = '星星班'
  expect(await cardOf(homework)).toMatchObject({
    className: '星星班-三年级1班',
    submitNum: 2,
    correctedNum: 1,
    totalNum: 3,
    submitRate: '67%',
  })
})

it.each([
  [[1, 2], { status: 'NOT_STARTED', openedDays: 0 }],
  [[-2, 0], { status: 'IN_PROGRESS', openedDays: 2, latestDaySubmitted: 0 }],
  [[-1, 1], { status: 'IN_PROGRESS', openedDays: 1 }],
  [[-2, -1], { status: 'FINISHED', openedDays: 2 }],
])('derives the state of a check-in on the days %j from the clock', async (offsets, expected) => {
  // The offsets are days from now. With -2 and 0, both days have opened and today's has no
  // submissions yet; with -1 and 1, only yesterday's has opened, so the check-in is still in
  // progress.
  const checkin = addCheckin(server, {
    ...givenTo(sampleClasses(server).poplars),
    name: '打卡',
    dates: offsets.map((offset) => localDate(server.clock.now() + offset * day)),
  })
  expect(await cardOf(checkin)).toMatchObject(expected)
})

// The samples are wrapped in functions, so each is created only when its own test runs.
it.each<[string, () => Homework]>([
  ['/user/homework/manage/:id', () => sampleEssayHomework(server).closed],
  ['/user/homework/manage/:id', () => sampleWordHomework(server).closed],
  ['/user/private-score/sheet/:id/delete', () => sampleScoreSheets(server).midterm],
  ['/user/comment/delete/:id', () => sampleClassComments(server).midterm],
  ['/user/smartGrading/homework/:id', () => sampleCommonHomework(server).closed],
  ['/user/smartGrading/homework/:id', () => sampleSmartHomework(server).closed],
  ['/user/checkin/task/:id', () => sampleCheckins(server).finished],
  ['/user/scanHomework/:id', () => sampleScanHomework(server).workbook],
])('deletes a kind at its path, %s', async (path, sample) => {
  // Relies on sample() giving the same record at each call. A new one each time would still be on
  // the list after the deletion.
  expect(await cardOf(sample())).toBeDefined()
  expect((await call('DELETE', path.replace(':id', sample().id))).data).toBe(true)
  // Asks the list again, because the answer to the deletion alone doesn't show that the card is
  // gone.
  expect(await cardOf(sample())).toBeUndefined()
})
