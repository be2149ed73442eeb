// @vitest-environment node
import { read, utils } from '@e965/xlsx'
import JSZip from 'jszip'
import { expect, it } from 'vitest'
import type { DupCheckResult, DupCompareDetail } from '@/api/homework/duplicates'
import type { GoodSentence } from '@/api/homework/goodSentences'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { essayHomework } from '@service/areas/essays/homework'
import { givenTo, sampleClasses } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { startTestService, timeToDraw } from '@service/testing'
import { sampleCopiedHomework } from './samples'

/**
 * All tests share this service and run in order, so what one changes is seen by the next. The
 * clock runs fast because a report is only finished after a delay.
 */
const { server, call, colleague } = await startTestService({ clockSpeed: 50 })
/**
 * Seven graded essays, some partly copied; nearly all the tests below work on this homework.
 */
const { id } = sampleCopiedHomework(server)
/**
 * A homework without any essays, for the empty cases; each call adds another one.
 */
const newHomework = () =>
  essayHomework.add(server, {
    ...givenTo(sampleClasses(server).poplars),
    name: '还没有人交',
    details: { subject: 'Chinese', questionInfo: null },
  }).id

it('finds who has copied from whom, with passages that fit the texts', async () => {
  const path = '/user/homework/dupCheck'
  const { data } = (await call('GET', `${path}/check/${id}`)) as { data: DupCheckResult }
  // All seven sample texts are graded and reach the minimum length.
  expect(data.checkedCount).toBe(7)
  // Pairs below both levels must not be listed.
  expect(data.pairs!.length).toBe(data.highCount! + data.suspectCount!)
  expect(data.highCount).toBeGreaterThan(0)
  expect(data.suspectCount).toBeGreaterThan(0)
  expect(data.groups).toHaveLength(1)

  // The pairs are sorted by similarity, so the first is the most similar one and surely has a long
  // copied passage.
  const [{ a, b, ratioA, similarity, level }] = data.pairs!
  const query = `answerIdA=${a!.answerId}&answerIdB=${b!.answerId}`
  const detail = (await call('GET', `${path}/detail/${id}?${query}`)).data as DupCompareDetail
  // The list and the detail compute the pair separately and must agree, also on which side is "a".
  expect(detail).toMatchObject({ similarity, level, a: { ...a, ratio: ratioA } })
  const repeated = detail.a!.ranges!.filter(({ type }) => type === 'DUP')
  const longest = repeated
    .map(({ start, end }) => detail.a!.fullText.slice(start, end))
    .sort((one, other) => other.length - one.length)[0]
  // A single run covers 8 letters, so more than 20 characters show that overlapping runs merge
  // into one range.
  expect(longest.length).toBeGreaterThan(20)
  expect(detail.b!.fullText).toContain(longest)

  expect((await call('GET', `${path}/check/${newHomework()}`)).data.checkedCount).toBe(0)
  // The homework isn't the colleague's, and is refused as if it didn't exist.
  expect((await colleague('GET', `${path}/check/${id}`)).code).toBe(1002)
})

it('picks sentences that can be edited, deleted and exported', timeToDraw, async () => {
  const path = '/user/homework/sentence'
  const list = async () => (await call('POST', `${path}/list/${id}`)).data as GoodSentence[]
  const [first, second] = await list()
  // Sent whole, with its id and pupil name, but the route takes over only the sentence and the
  // comment.
  const edited = { ...first, sentence: '改过的好句', comment: '比喻贴切' }
  await call('POST', `${path}/update/${first.id}`, edited)
  await call('DELETE', `${path}/delete/${second.id}`)
  const after = await list()
  expect(after[0]).toEqual(edited)
  expect(after.map((sentence) => sentence.id)).not.toContain(second.id)

  const { wordBgItems } = (await call('GET', '/system/wordBg/config')).data
  // The address has to be one that the configuration has given, as the export compares it as a
  // whole string.
  const choice = { sentenceIds: [first.id], templateUrl: wordBgItems[0].templateUrl }
  const read = async (contentType: number) => {
    const { data } = await call('POST', `${path}/exportBase64`, { ...choice, contentType })
    // A Word document is a zip archive: its text is in word/document.xml and its pictures are in a
    // media folder. The background is kept as an SVG but must arrive as a JPEG.
    const { files } = await JSZip.loadAsync(data, { base64: true })
    const text = await files['word/document.xml'].async('string')
    return { text, hasPicture: Object.keys(files).some((name) => /media\/.*jpg/.test(name)) }
  }
  // Type 0 exports the sentences alone, type 1 adds the teacher's comment to each.
  const plain = await read(0)
  expect(plain.text).toContain('改过的好句')
  expect(plain.text).not.toContain('比喻贴切')
  expect(plain.hasPicture).toBe(true)
  expect((await read(1)).text).toContain('比喻贴切')

  // Extracting again replaces the edited sentences, so this has to come after everything that
  // needs the edit.
  await call('POST', `${path}/extract/${id}`)
  expect((await list()).map(({ sentence }) => sentence)).not.toContain('改过的好句')
  expect((await call('POST', `${path}/extract/${newHomework()}`)).code).toBe(1002)
})

it("counts pupils by the teacher's own rating scheme", async () => {
  const path = '/user/homework/statistic'
  const shares = (await call('GET', `${path}/scoreChart/v2/${id}`)).data
  const levels = (await call('GET', `${path}/scoreLevelNum/v2/${id}`)).data
  expect(levels.map(({ name }: { name: string }) => name)).toContain('待提高')
  const sum = (list: object[], field: string) =>
    list.reduce((total, entry) => total + (entry as Record<string, number>)[field], 0)
  // Each of the seven essays falls into exactly one level.
  expect(sum(levels, 'count')).toBe(7)
  // Each share is rounded to two decimals, so the sum can miss 100 slightly, as three times 33.33
  // does; one digit of precision allows for that.
  expect(sum(shares, 'percentage')).toBeCloseTo(100, 1)
  for (const { name, count } of levels) {
    const { students } = (await call('POST', `${path}/scoreData/v2/${id}`, { level: name })).data
    // A level without pupils may come without a list, which counts as 0.
    expect(students?.length ?? 0).toBe(count)
  }
})

it('generates one report for a homework, which anybody can read', timeToDraw, async () => {
  const path = '/user/homework/manage'
  const getStatus = async () => (await call('GET', `${path}/report/status/${id}`)).data
  // A plain fetch instead of "call", to read the page as somebody who isn't logged in.
  const page = () => fetch(server.urlOf(`/website/homework/report/${id}`))
  expect(await getStatus()).toBe(0)
  expect((await page()).status).toBe(404)

  expect((await call('GET', `${path}/report/generate/${id}`)).code).toBe(200)
  // Has to be asked directly after the request, before the clock finishes the report.
  expect(await getStatus()).toBe(1)
  await expect.poll(getStatus).toBe(2)
  // A finished report can't be generated again either.
  expect((await call('GET', `${path}/report/generate/${id}`)).code).toBe(400)

  const [{ name }] = worksIn(server.state, essays, { homeworkId: id })
  expect(await (await page()).text()).toContain(name)
  const { data } = await call('POST', `${path}/renderReport/base64/${id}`)
  // Latin-1 turns each byte into one character, so the binary data can be matched against the mark
  // that begins a PDF.
  expect(Buffer.from(data, 'base64').toString('latin1')).toMatch(/^%PDF-/)
})

it('sends tables with the columns in the wanted order', timeToDraw, async () => {
  const path = '/user/record/export'
  const rowsOf = (data: string) => {
    const { Sheets, SheetNames } = read(data, { type: 'base64' })
    // With header 1 each row is an array instead of an object, which keeps the order of the
    // columns visible.
    return utils.sheet_to_json<unknown[]>(Sheets[SheetNames[0]], { header: 1 })
  }
  // The score stands before the name, so that the head proves the order is the requested one.
  const selectedColumns = ['Score', 'Name', 'Comment']
  const table = await call('POST', `${path}/excel/base64/${id}`, { selectedColumns })
  const [head, [score, name, comment]] = rowsOf(table.data)
  expect(head).toEqual(['分数', '姓名', '详细点评'])
  // The first row below the head belongs to the first essay of the homework.
  const [essay] = worksIn(server.state, essays, { homeworkId: id })
  expect([score, name]).toEqual([essay.correctResult!.userScore, essay.name])
  expect(String(comment).length).toBeGreaterThan(20)

  const levels = rowsOf((await call('POST', `${path}/levelPercent/v2/${id}`)).data)
  expect(levels[0]).toEqual(['评级', '人数', '占比', '学生名单'])
  expect(levels.flat().join()).toContain(essay.name)

  const { scheduled } = sampleEssayHomework(server)
  // Two ways to have nothing to export: a homework with no rows for the table, and a choice of no
  // columns.
  for (const [empty, columns] of [
    [scheduled.id, selectedColumns],
    [id, []],
  ] as const) {
    const refused = await call('POST', `${path}/excel/base64/${empty}`, {
      selectedColumns: columns,
    })
    expect(refused.code).toBe(1002)
  }
  expect((await call('POST', `${path}/levelPercent/v2/${scheduled.id}`)).code).toBe(1002)
})
