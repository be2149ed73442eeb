// @vitest-environment node
import { describe, expect, it, vi } from 'vitest'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { sampleCheckins } from '@service/areas/checkin/samples'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework, sampleEssays } from '@service/areas/essays/samples'
import { sampleSmartBatches } from '@service/areas/smartHomework/samples'
import { sampleWordBatches, sampleWordHomework } from '@service/areas/words/samples'
import { storeFile } from '@service/core/storage'
import { taskKind } from '@service/school/taskTypes'
import { startTestService } from '@service/testing'

/**
 * All tests here share this one service and its state, so each one sees what those before it
 * created or deleted. Tests therefore compare with a list fetched on the spot instead of with
 * fixed counts.
 */
const { server, call, colleague } = await startTestService({ clockSpeed: 10 })

/** Generous, for a busy machine. */
const longWait = { timeout: 20_000 }

/**
 * A search that filters nothing out. Check-in tasks and scan homework have to be asked for,
 * because the service leaves them out otherwise.
 */
const everything = { types: null, timeRange: 'ALL', includeCheckinScan: true, remark: '' }

/**
 * The page of 1000 is meant to hold the whole list. The search is spread last, so a test can
 * replace any default, even the page number and size.
 */
async function list(search = {}, as = call): Promise<HomeworkTaskItem[]> {
  const body = { pageNo: 1, pageSize: 1000, ...everything, ...search }
  return (await as('POST', '/user/homework/task/homePage', body)).data.records
}

/**
 * The record sits under a key that depends on the kind, such as batchInfo, checkinInfo or
 * homeworkInfo. Looking for the first value with an id finds it without knowing the kind; a plain
 * number or string such as dataType has no id and is passed over.
 */
const recordOf = (item: HomeworkTaskItem) => Object.values(item).find((value) => value.id)
const idsOf = (items: HomeworkTaskItem[]) => items.map((item) => recordOf(item).id)
/**
 * An item that is no batch gives undefined, so callers either read just the first item right after
 * handing in a batch, or narrow the list to batches beforehand.
 */
const batchesIn = (items: HomeworkTaskItem[]) => items.map(({ batchInfo }) => batchInfo!)

/**
 * Each name becomes one essay with one photo. The photo is stored first, because the request
 * carries its URL and not its bytes.
 */
function submitEssays(names: string[], as = call) {
  const zwList = names.map((name) => ({
    _id: name,
    name,
    userImgAnswerList: [{ imgUrl: storeFile(server, Buffer.from('a photo'), 'jpg') }],
  }))
  const body = { zwType: 'Chinese', zwList, questionId: '', grade: 'GRADE_4', score: 30 }
  return as('POST', '/user/zw/info/batch/submit', body)
}

describe('a batch of essays', () => {
  it(
    'leads the list until it is deleted, and is followed until all is graded or failed',
    longWait,
    async () => {
      // The order matters: the checks below pick essays by position, and the one at index 6, named
      // after an unreadable photo, is the one expected to fail.
      await submitEssays(['一', '二', '三', '四', '五', '六', '看不清的照片'])
      // The list has the latest first, so the batch just handed in is its first item. The id is
      // split off for the requests below.
      const [{ id, ...batch }] = batchesIn(await list())
      expect(batch).toMatchObject({ correctType: 'Zw', grade: 'GRADE_4', score: 30, totalNum: 7 })
      // Holds only while grading is still under way, so the list has to be fetched straight after
      // handing in.
      expect(batch.correctedNum).toBeLessThan(7)

      const progress = () => call('GET', `/user/record/info/batch/${id}`)
      // The failed essay counts as corrected too: progress reaches 7 of 7 with six graded and one
      // failed. Otherwise an app that waits for the two numbers to meet would wait for ever.
      await vi.waitFor(
        async () => expect((await progress()).data).toEqual({ correctedNum: 7, totalNum: 7 }),
        longWait,
      )
      const { data: essays } = await call('GET', `/user/record/info/page/${id}`)
      const status = async (essay: { id: string }) =>
        (await call('GET', `/user/record/info/scoreStatus/${essay.id}`)).data
      expect(await status(essays[0])).toEqual({
        status: 'Corrected',
        userScore: expect.any(Number),
      })
      expect(await status(essays[6])).toEqual({ status: 'CorrectFailed', userScore: null })

      await call('DELETE', `/user/record/info/batch/${id}`)
      // After the deletion, progress answers with 1002, the code for something that doesn't exist
      // or isn't the teacher's.
      expect((await progress()).code).toBe(1002)
      expect(idsOf(await list())).not.toContain(id)
    },
  )

  it('is gone with its last essay, also while it is being graded', async () => {
    await submitEssays(['甲', '乙'])
    const [{ id }] = batchesIn(await list())
    const { data: essays } = await call('GET', `/user/record/info/page/${id}`)
    // Nothing waits for grading here, so the essays may be deleted while it runs. The total drops
    // from 2 to 1, and the second deletion takes the batch itself away.
    await call('DELETE', `/user/record/info/${essays[0].id}`)
    expect((await call('GET', `/user/record/info/batch/${id}`)).data.totalNum).toBe(1)
    await call('DELETE', `/user/record/info/${essays[1].id}`)
    expect((await call('GET', `/user/record/info/batch/${id}`)).code).toBe(1002)
  })
})

describe('the list', () => {
  it('comes page by page, the latest first, without gaps and repetitions', async () => {
    const all = await list()
    const pages = []
    // Stops when as many items are collected as the full list has; 12 items would take pages of 5,
    // 5 and 2. A repeated item would fill the place of another and show up in the comparison of
    // ids.
    for (let pageNo = 1; pages.length < all.length; pageNo += 1) {
      pages.push(...(await list({ pageNo, pageSize: 5 })))
    }
    expect(idsOf(pages)).toEqual(idsOf(all))
    const times = all.map((item) => recordOf(item).createTime)
    // Creation times are strings that sort as text in order of time. The copy is needed because
    // sort changes its array in place.
    expect(times).toEqual([...times].sort().reverse())
    // Every kind has to occur in the list, so the samples must include at least one task of each.
    expect(new Set(all.map(({ dataType }) => dataType))).toEqual(new Set(Object.values(taskKind)))
  })

  // Each row pairs a search with a test that picks the same items from the full list, so no ids
  // are written down here.
  it.each<[string, object, (item: HomeworkTaskItem) => unknown]>([
    ['no types, which are all', { types: [] }, () => true],
    ['two types', { types: ['FreeWord', 'Comment'] }, isWordBatchOrComment],
    ['the last month', { timeRange: 'MONTH' }, (item) => isNewerThan(item, 30)],
    ['without check-in and scan', { includeCheckinScan: false }, (item) => !isCheckinOrScan(item)],
  ])('is narrowed to %s', async (_, search, isWanted) => {
    const wanted = (await list()).filter(isWanted)
    // Without this, a filter that matches nothing would pass by comparing two empty lists.
    expect(wanted.length).toBeGreaterThan(1)
    expect(idsOf(await list(search))).toEqual(idsOf(wanted))
  })

  it('finds the batch in which a pupil handed in, and a task by its title', async () => {
    const { graded, running } = sampleWordBatches(server)
    // The search also covers the names of pupils whose works are in a batch. The running batch
    // must have no work by this pupil for the check below to hold.
    const byPupil = idsOf(await list({ remark: graded.works[0].name }))
    expect(byPupil).toContain(graded.id)
    expect(byPupil).not.toContain(running.id)
    const byTitle = idsOf(await list({ remark: '晨读' }))
    expect(byTitle).toContain(sampleCheckins(server).running.id)
    expect(byTitle).not.toContain(sampleCheckins(server).finished.id)
  })

  it('refuses an unknown time range', async () => {
    // "constructor" is a name that plain objects inherit, so looking it up directly in an object
    // would find something. It must be refused like any other unknown range.
    const body = { ...everything, timeRange: 'constructor' }
    expect((await call('POST', '/user/homework/task/homePage', body)).code).toBe(400)
  })
})

describe('the list of the classes', () => {
  // Unlike the other list, this one takes a single type, a name and a class. A null type and an
  // empty name filter nothing.
  const page = async (search: object): Promise<HomeworkTaskItem[]> => {
    const body = { pageNo: 1, pageSize: 1000, type: null, name: '', includeCheckinScan: true }
    return (await call('POST', '/user/homework/task/page', { ...body, ...search })).data.records
  }
  const { running } = sampleCheckins(server)

  it.each<[string, object, (item: HomeworkTaskItem) => unknown]>([
    ['no batches', {}, () => true],
    ['one kind', { type: taskKind.checkin }, ({ checkinInfo }) => checkinInfo],
    ['a name', { name: '晨读' }, ({ checkinInfo }) => checkinInfo?.title?.includes('晨读')],
    ['a class', { classId: running.classId }, (item) => recordOf(item).classId === running.classId],
    ['no check-in and scan', { includeCheckinScan: false }, (item) => !isCheckinOrScan(item)],
  ])('has %s', async (_, search, isWanted) => {
    // The expected items come from the other list, less its batches. The two routes are thus held
    // to the same items in the same order.
    const wanted = (await list()).filter((item) => !item.batchInfo && isWanted(item))
    expect(wanted.length).toBeGreaterThan(0)
    expect(idsOf(await page(search))).toEqual(idsOf(wanted))
  })
})

function isWordBatchOrComment({ dataType, batchInfo }: HomeworkTaskItem) {
  // Batches of essays and of AI grading have these two types; every other batch counts as words.
  // For an item without a batch this is undefined, and the kind alone decides.
  const isWord = batchInfo && !['Zw', 'SmartHomework'].includes(batchInfo.correctType!)
  return isWord || dataType === taskKind.classComment
}

function isCheckinOrScan({ dataType }: HomeworkTaskItem) {
  return dataType === taskKind.checkin || dataType === taskKind.scanHomework
}

function isNewerThan(item: HomeworkTaskItem, days: number) {
  const age = Date.now() - new Date(recordOf(item).createTime).getTime()
  return age < days * 24 * 3600_000
}

it('has the homework that was created, until it is deleted with all that was handed in', async () => {
  const [schoolClass] = (await call('POST', '/user/class/manage/list')).data
  const { data } = await call('POST', '/user/homework/manage/createV2', {
    homeworkInfo: { questionInfo: null, name: '我的一天', subject: 'English' },
    classIds: [schoolClass.id],
  })
  // The new homework is the latest, so it comes first once the list is narrowed to its type.
  const [{ homeworkInfo }] = await list({ types: ['EssayHomework'] })
  expect(homeworkInfo).toMatchObject({
    id: data.homeworkId,
    name: '我的一天',
    questionInfo: null,
    published: true,
    submitNum: 0,
    totalNum: schoolClass.studentNum,
  })

  // A sample takes the place of the homework created above, because that one has no works whose
  // deletion could be seen.
  const { id } = sampleEssayHomework(server).open
  // Reads the state anew at each call, so the same function counts the works before and after the
  // deletion.
  const handedIn = () => essays(server.state).filter(({ homeworkId }) => homeworkId === id).length
  expect(handedIn()).toBe(2)
  // The path of another kind does not delete it.
  expect((await call('DELETE', `/user/scanHomework/${id}`)).code).toBe(1002)
  expect((await call('DELETE', `/user/homework/manage/${id}`)).data).toBe(true)
  expect(handedIn()).toBe(0)
  expect(idsOf(await list())).not.toContain(id)
})

describe('word and AI-graded works', () => {
  it('are regraded, which uses the daily quota', longWait, async () => {
    const remaining = async () =>
      (await call('GET', '/user/record/info/today/submit')).data.remainNum
    const before = await remaining()
    const { id } = sampleWordBatches(server).graded
    const { data: works } = await call('GET', `/user/zc/record/listByBatchIdV2/${id}`)
    // Leaves the first work alone. The quota must fall by exactly 2 below, so the sample batch has
    // to hold three works.
    const zcAnswerIds = works.slice(1).map((work: { id: string }) => work.id)
    await call('POST', '/user/zc/submit/reCorrectZcAll', { zcAnswerIds })
    const status = async () => (await call('POST', `/user/zc/record/status/${zcAnswerIds[1]}`)).data
    // Regrading resets the status and takes the quota as soon as it is requested, not when the
    // grading is done.
    expect([await status(), await remaining()]).toEqual(['Uploaded', before - 2])
    await vi.waitFor(async () => expect(await status()).toBe('Corrected'), longWait)
  })

  it('report why AI grading failed, also when the pages are an essay', async () => {
    // Failed works may be in any of the AI-graded batches, so all of them are searched. One work
    // with the essay message is enough.
    const batches = batchesIn(await list({ types: ['FreeSmart'] }))
    const replies = batches.map((batch) =>
      call('GET', `/user/smartGrading/record/listByBatchId/${batch.id}`),
    )
    const works = (await Promise.all(replies)).flatMap(({ data }) => data.answerList)
    const failed = works.filter(({ status }) => status === 'CorrectFailed')
    const reasons = failed.map(async (work) => {
      const { data } = await call('GET', `/user/smartGrading/record/statusAndScore/${work.id}`)
      return data.failureReason.teacher_message
    })
    expect(await Promise.all(reasons)).toContain('检测到这是作文，请使用作文批改功能')
  })
})

it("keeps a teacher's work from colleagues", async () => {
  expect(await list({}, colleague)).toEqual([])
  const essay = sampleEssays(server).busRide
  const words = sampleWordBatches(server).graded
  // Reading, deleting and regrading are all tried with ids that exist. The answer must be the same
  // 1002 as for a missing record, so a colleague can't tell that the work exists.
  const requests = [
    ['GET', `/user/record/info/batch/${essay.batchId}`],
    ['DELETE', `/user/record/info/batch/${essay.batchId}`],
    ['DELETE', `/user/record/info/${essay.id}`],
    ['GET', `/user/zc/record/listByBatchIdV2/${words.id}`],
    ['POST', `/user/zc/submit/reCorrectZc/${words.works[0].id}`],
    ['GET', `/user/smartGrading/record/listByBatchId/${sampleSmartBatches(server).unscored.id}`],
    ['DELETE', `/user/homework/manage/${sampleWordHomework(server).open.id}`],
  ]
  for (const [method, path] of requests) expect((await colleague(method, path)).code).toBe(1002)
})
