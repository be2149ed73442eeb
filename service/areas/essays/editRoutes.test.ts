// @vitest-environment node
import { beforeAll, describe, expect, it } from 'vitest'
import type { CorrectResult } from '@/api/essays/essayResult'
import { newTeacher } from '@service/school/samples'
import { callAsTeacher, startTestService } from '@service/testing'
import { demoIds, essays } from './records'
import { sampleEssays } from './samples'

/**
 * All tests share this server and its state, and their edits stay. Each group therefore works on a
 * sample essay of its own.
 */
const { server, call } = await startTestService()

const info = '/user/record/info'
/**
 * Reads through the API, so the tests see what a teacher's browser would get after an edit.
 */
const read = async (id: string): Promise<CorrectResult> =>
  (await call('GET', `${info}/result/v2/${id}`)).data.correctResult
const change = (path: string, id: string, body: object) =>
  call('POST', `${info}/${path}/${id}`, body)

describe('a score', () => {
  const convert = (id: string, body: object) => change('score/v2', id, body)
  let id: string
  beforeAll(() => (id = sampleEssays(server).busRide.id))

  it('converts to a level and back, and changes only when saved', async () => {
    const before = await read(id)
    // Scores are rounded to one decimal with halves going up: 71.25 becomes 71.3.
    expect((await convert(id, { score: 71.25 })).data).toEqual({ score: 71.3, scoreLevel: '中等' })
    expect((await convert(id, { scoreLevel: '合格' })).data).toEqual({
      score: 65,
      scoreLevel: '合格',
    })
    // Neither conversion above may have touched the stored essay.
    expect(await read(id)).toEqual(before)

    const pages = before.userImgAnswerList
    // Zero is a valid score and must not be mistaken for a missing one.
    const saved = await change('saveScore', id, { score: 0 })
    expect(saved.data).toEqual({ score: 0, scoreLevel: '待提高' })
    const after = await read(id)
    expect(after).toMatchObject({ userScore: 0, scoreLevelV2: '待提高' })
    // The score is written on the pages too.
    expect(after.userImgAnswerList).not.toEqual(pages)
    // The list of the batch is fetched by another route and has to show the new score as well.
    const { batchId } = essays(server.state).get(id)!
    const { data: list } = await call('GET', `${info}/page/${batchId}`)
    expect(list.find((essay: { id: string }) => essay.id === id).answer.userScore).toBe(0)
  })

  // 101 is above the full score, and 'viel' is no number. The empty text matters because
  // Number('') is 0 and would otherwise be saved as a score.
  it.each([101, -1, '', 'viel', null])('is refused when it is %j', async (score) => {
    expect((await change('saveScore', id, { score })).code).toBe(400)
  })

  // Comes last in this group, because the new scheme stays in force and the test above expects the
  // names of the default levels.
  it("follows the teacher's own levels", async () => {
    const items = [
      { name: 'A', min: 50, max: 100 },
      { name: 'B', min: 0, max: 50 },
    ]
    await call('POST', '/user/config/scoreLevel', { schemeName: 'AB', sort: 0, items })
    expect((await call('GET', '/user/config/scoreLevel')).data.items).toEqual(items)
    // 50 lies in both ranges. It has to count as A, so the lower bound belongs to a level.
    expect((await change('saveScore', id, { score: 50 })).data.scoreLevel).toBe('A')
  })
})

describe('a polished version', () => {
  it('is compared, counted and translated anew when it was changed', async () => {
    const id = sampleEssays(server).autumnCakes.id
    const before = await read(id)
    // Turns one word into three, hence the two extra words expected below.
    const polish = before.polish!.replace(' blue.', ' blue and high.')
    expect((await change('savePolish', id, { polish })).code).toBe(200)
    const after = await read(id)
    expect(after.polishWordNum).toBe(before.polishWordNum! + 2)
    // The targets of a diff, joined, spell the new version in full; the sources spell the text it
    // is compared with, which must be a different one.
    expect(after.polishDiffList!.map(({ target }) => target).join('')).toBe(polish)
    expect(after.polishDiffList!.map(({ source }) => source).join('')).not.toBe(polish)
    // The default is evaluated at each call, so the call without an argument reads the new list.
    // The Chinese sentences are expected to stay the same after this small edit.
    const translations = (list = after.polishTranslationList!) => list.map(({ zh }) => zh)
    expect(translations()).toEqual(translations(before.polishTranslationList!))
    expect(after.basePolish).toBe(before.basePolish)
  })

  it('of a letter is changed by its parts, one version at a time', async () => {
    const id = sampleEssays(server).letterToDad.id
    const { polishStructure } = await read(id)
    const baseLetter = { ...polishStructure!.baseLetter, greeting: '', signature: '小谢' }
    // `letter: null` must have no effect, because type 4 stands for the base letter alone. The
    // check on the whole structure below proves that the other versions survive.
    const edited = { ...polishStructure, baseLetter, letter: null }
    const saved = await change('updatePolish/v2', id, { polishStructure: edited, type: 4 })
    expect(saved.data).toBe(true)
    const after = await read(id)
    expect(after.polishStructure).toEqual({ ...polishStructure, baseLetter })
    const { data: copied } = await call('POST', `${info}/copyPolish`, { answerId: id, type: 4 })
    // The emptied greeting leaves no blank line: the text goes straight from the salutation to 昨天.
    // The `s` flag lets `.*` run across line breaks.
    expect(copied).toMatch(/^亲爱的爸爸：\n昨天.*\n小谢\n10月18日$/s)
    // The plain text of the version must follow its edited parts.
    expect(after.basePolish).toBe(copied)
  })
})

it('keeps comments, exercises and the outline as the teacher has changed them', async () => {
  const id = sampleEssays(server).oldBookshop.id
  const before = await read(id)
  // With an index given, the comment replaces both the overall comment and the one of that style,
  // which are checked separately below.
  await change('updateAndRender', id, { content: '更上一层楼！', selected: 2 })
  const practice = [{ question: '造句', tip: '', answer: '略' }]
  expect((await change('updatePractice', id, { practice })).data).toBe(true)
  const detailComment = { ...before.commentV2, highlight: '开头真好' }
  expect((await change('updateDetailComment', id, { detailComment })).data).toBe(true)
  const idea = { center: '中心', sections: [{ title: '开头', points: [], suggestion: '' }] }
  const { data: picture } = await change('updateWritingIdea', id, idea)

  const after = await read(id)
  expect(after).toMatchObject({
    overallComment: '更上一层楼！',
    practice,
    commentV2: detailComment,
  })
  expect(after.multiComment).toMatchObject({ selected: 2 })
  expect(after.multiComment!.itemList[2].comment).toBe('更上一层楼！')
  // The combined comment has to pick up the edited highlight too.
  expect(after.comment).toContain('开头真好')
  expect(after.writingIdeaImg).toBe(picture)
  // A redrawn outline gets a new address.
  expect(picture).not.toBe(before.writingIdeaImg)
  expect((await call('GET', `${info}/writingIdea/${id}`)).data).toEqual(idea)
})

it('lets nobody change the samples, nor the essays of a colleague', async () => {
  const colleague = await callAsTeacher(server, newTeacher)
  // One body with valid fields for all the paths, so that a refusal comes from the essay's owner
  // and not from a missing field.
  const body = { score: 1, polish: 'x', content: 'x', practice: [], center: 'x', sections: [{}] }
  const paths = [
    'saveScore',
    'savePolish',
    'updateAndRender',
    'updatePractice',
    'updateWritingIdea',
  ]
  for (const id of [demoIds.oddDeskmate, sampleEssays(server).grandmasGarden.id]) {
    // Needs a deep copy: the state holds live objects, and an edit would otherwise change both
    // sides of the comparison.
    const before = structuredClone(essays(server.state).get(id)!.correctResult)
    const changes = paths.map((path) => colleague('POST', `${info}/${path}/${id}`, body))
    const model = colleague('POST', `/user/homework/model/comment/${id}`, { comment: '' })
    const codes = (await Promise.all([...changes, model])).map(({ code }) => code)
    // A set with a single code shows that every call was refused for the same reason: 1003 for a
    // shared sample, 1002 for an essay of someone else.
    expect(new Set(codes)).toEqual(new Set([id === demoIds.oddDeskmate ? 1003 : 1002]))
    expect(essays(server.state).get(id)!.correctResult).toEqual(before)
  }
  // Samples stay readable for everyone.
  expect((await colleague('GET', `${info}/result/v2/${demoIds.oddDeskmate}`)).code).toBe(200)
})
