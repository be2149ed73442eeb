// @vitest-environment node
import { expect, it } from 'vitest'
import type { ScanHomework, ScanSubmitInfoItem } from '@/api/scanHomework/scanHomework'
import { readTable } from '@service/core/documents/readTable'
import { pictures } from '@service/core/pictures/background'
import { pupilsOf } from '@service/school/classes'
import { sampleClasses } from '@service/school/samples'
import { startTestService, timeToDraw } from '@service/testing'

/**
 * The tests share this server, so each one that registers pupils creates a homework of its own.
 */
const { server, call, colleague } = await startTestService()
const { sunflowers, poplars } = sampleClasses(server)
const [first, second] = pupilsOf(server.state, sunflowers.id)
/**
 * From the other class, to show that registering checks the roster.
 */
const [stranger] = pupilsOf(server.state, poplars.id)

/**
 * The codes differ from the `lv1` and `lv2` that `readRule` would give out, so finding them again
 * proves that they were kept.
 */
const scoreRules = {
  ruleCode: '',
  ruleName: '书写',
  ruleItems: [
    { itemCode: 'item-1', itemName: '工整', points: 2.5, sort: 1 },
    { itemCode: 'item-9', itemName: '潦草', points: -1, sort: 2 },
  ],
}

/**
 * The create call's answer isn't used for ids; they are looked up by title on the home page. Each
 * test therefore needs a title of its own, or it would also get another test's homework.
 */
async function create(title: string, classIds = [sunflowers.id]): Promise<string[]> {
  const body = { title, content: '抄写', scoreRules, classIds }
  expect(await call('POST', '/user/scanHomework/create', body)).toMatchObject({ code: 200 })
  const search = { pageSize: 100, includeCheckinScan: true }
  const { data } = await call('POST', '/user/homework/task/homePage', search)
  return data.records
    .filter(
      (record: { scanHomeworkInfo?: ScanHomework }) => record.scanHomeworkInfo?.title === title,
    )
    .map((record: { scanHomeworkInfo: ScanHomework }) => record.scanHomeworkInfo.id)
}

/**
 * The empty default key lists the whole class.
 */
const infoOf = async (id: string, filterKey = ''): Promise<ScanSubmitInfoItem[]> =>
  (await call('POST', `/user/scanHomework/statistic/submitInfo/${id}`, { filterKey })).data
const countsOf = async (id: string) =>
  (await call('GET', `/user/scanHomework/statistic/submitInfo/${id}/filters`)).data.map(
    ({ key, count }: { key: string; count: number }) => [key, count],
  )
/**
 * JSON leaves out an undefined `itemCode`, so the service sees a scan without an item.
 */
const register = (homeworkId: string, studentId: string, itemCode?: string | null) =>
  call('POST', '/user/scanHomework/register', { homeworkId, studentId, itemCode })

it('gives each class its own homework, with the codes of its rule', async () => {
  const ids = await create('两个班', [sunflowers.id, poplars.id])
  const records = await Promise.all(
    ids.map(async (id) => (await call('GET', `/user/scanHomework/detail/${id}`)).data),
  )
  // Both sides are sorted, as the order of the home page's records doesn't matter here.
  expect(records.map(({ classId }) => classId).toSorted()).toEqual(
    [sunflowers.id, poplars.id].toSorted(),
  )
  expect(records[0]).toMatchObject({ scoreRules: { ruleItems: scoreRules.ruleItems } })

  // Null takes the rule away, and the empty content is allowed; only the title must have text.
  const update = { id: ids[0], title: '改名', content: '', scoreRules: null }
  await call('POST', '/user/scanHomework/update', update)
  const { data } = await call('GET', `/user/scanHomework/detail/${ids[0]}`)
  expect(data).toMatchObject({ title: '改名', scoreRules: null, submittedCount: 0 })
})

it('registers a pupil once, with the latest item, until the record is deleted', async () => {
  const [id] = await create('登记')
  // The first scan names no item and the second does. The count stays at 1, which leaves 41 of the
  // 42 pupils.
  await register(id, first.id)
  const { data } = await register(id, first.id, 'item-9')
  expect(data).toEqual({ totalCount: 42, submittedCount: 1, notSubmittedCount: 41 })
  expect(await countsOf(id)).toEqual([
    ['all', 42],
    ['submitted', 1],
    ['notSubmitted', 41],
  ])
  // The list holds exactly one row, so the second scan changed the first record and added none.
  expect(await infoOf(id, 'submitted')).toMatchObject([
    { studentId: first.id, itemName: '潦草', submitStatus: '1', answerId: expect.any(String) },
  ])

  // A pupil of another class gets 1002, and an item that the rule doesn't have gets 400.
  expect((await register(id, stranger.id)).code).toBe(1002)
  expect((await register(id, second.id, 'unknown')).code).toBe(400)
  expect((await colleague('GET', `/user/scanHomework/detail/${id}`)).code).toBe(1002)

  await call('POST', '/user/scanHomework/deleteRecord', { homeworkId: id, studentId: first.id })
  // Row 0 belongs to `first`, because the rows follow the order of `pupilsOf`.
  expect((await infoOf(id))[0]).toMatchObject({ submitStatus: '0', answerId: null })
})

it('writes registrations and awarded points into a spreadsheet', timeToDraw, async () => {
  const [id] = await create('导出')
  await register(id, second.id, 'item-1')
  // The first pupil isn't registered and ends at -3. The second has 2.5 from the item "item-1", so
  // the award brings her row to -0.5.
  const award = { homeworkId: id, studentIds: [first.id, second.id], points: -3, label: '' }
  await call('POST', '/user/scanHomework/manualAward', award)
  // An award of 0 is refused, and the sums below show that the refusal left the points alone.
  expect((await call('POST', '/user/scanHomework/manualAward', { ...award, points: 0 })).code).toBe(
    400,
  )
  const path = `/user/scanHomework/statistic/submitInfo/${id}/excel/base64`
  const rows = readTable(Buffer.from((await call('POST', path)).data, 'base64'))
  // The heading and the first two pupils are enough; the rest of the class has neither
  // registrations nor awards.
  expect(rows.slice(0, 3).map((row) => row.map(({ text }) => text))).toEqual([
    ['学号', '姓名', '提交状态', '评价', '班宠积分'],
    [first.studentNo, first.name, '未交', '', '-3'],
    [second.studentNo, second.name, '已交', '工整', '-0.5'],
  ])
})

it('prints a readable code for each pupil of the class', timeToDraw, async () => {
  const { data } = await call('GET', `/user/class/student/export/qrcode/${sunflowers.id}`)
  // Draws the exported document and reads the codes from the pictures, so the test covers what a
  // scanner would see and not just the text passed in.
  const pages = await pictures.drawPages(Buffer.from(data, 'base64'))
  const codes = (await Promise.all(pages.map((page) => pictures.findQrCodes(page)))).flat()
  const ids = codes.map(({ text }) => new URL(text).searchParams.get('studentId'))
  // Only the codes are sorted, so this also expects the roster's ids in ascending order. A missing
  // or repeated code would make the lists differ.
  expect(ids.toSorted()).toEqual(pupilsOf(server.state, sunflowers.id).map(({ id }) => id))
})

it('replaces the whole list of rule templates', async () => {
  const path = '/user/config/scanHomeworkLevel'
  // The two templates come from the samples.
  expect((await call('GET', path)).data).toHaveLength(2)
  // One template is left instead of three, so saving replaces the list and doesn't append to it.
  await call('POST', path, { templates: [scoreRules] })
  expect((await call('GET', path)).data).toMatchObject([{ ruleName: '书写' }])
  // An empty list is a valid one and removes every template.
  await call('POST', path, { templates: [] })
  expect((await call('GET', path)).data).toEqual([])
})
