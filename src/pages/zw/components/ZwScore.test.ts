/*
 * Checks how the score editor keeps score, level and record in step while its lookups are slow,
 * fail or are overtaken. The stub answers from `levels`, and the tests steer it through the shared
 * `network` and `isOffline`. Typing or tapping a level asks `score/v2` for the matching pair, and
 * confirming sends `saveScore`. The assertions therefore watch both what was sent and what the
 * record shows.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { nextTick, reactive } from 'vue'
import type { CorrectResult } from '@/api/essays/essayResult'
import { readOnlySampleIds } from '@/config/settings'
import { openEssaySettings } from '@/pages/zw/essaySettings'
import { dialogs } from '@/platform/dialogs'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import ZwScore from './ZwScore.vue'

/**
 * The least score for each level, highest first, as `levelOf` takes the first that fits: 27 misses
 * 28.5 and stops at 25, 良好. A score below 20 gets the last name. The object is shared, so a test
 * that changes it must restore it.
 */
const levels: Record<string, number> = { 优秀: 28.5, 良好: 25, 合格: 20 }
const levelOf = (score: number, names = Object.keys(levels)) =>
  names.find((name) => score >= levels[name]) ?? names.at(-1)!

let result: CorrectResult
let isOffline = false
/** The stubbed replies wait for this promise. */
let network = Promise.resolve()

const notice = () => dialogs.toast?.text
const clearToast = () => (dialogs.toast = undefined)

beforeEach(() => {
  isOffline = false
  network = Promise.resolve()
  clearToast()
  // The full score is 30 and the essay has 25. The record is reactive because the component
  // changes it in place.
  result = reactive({ userScore: 25, scoreLevelV2: '良好', score: 30 } as CorrectResult)
})

/**
 * `sent` looks for paths that end in 7, so it finds nothing for another id.
 */
function showScore(zwId = '7') {
  const calls = stubService(async ({ path, body }) => {
    // The wait comes before the offline check, so a test can settle the outcome of a request that
    // is already under way.
    await network
    if (isOffline) throw new Error('offline')
    if (path === '/user/config/scoreLevel') {
      return { code: 200, data: { items: Object.keys(levels).map((name) => ({ name })) } }
    }
    const { score, scoreLevel } = body as { score?: string; scoreLevel?: string }
    const data = scoreLevel
      ? { score: levels[scoreLevel], scoreLevel }
      : { score: Number(score), scoreLevel: levelOf(Number(score)) }
    return { code: 200, data }
  })
  const view = mount(ZwScore, { props: { modelValue: result, zwId } })
  const press = async (label: string) => {
    await view
      .findAll('button')
      .find((button) => button.text() === label)!
      .trigger('click')
    await flushPromises()
  }
  return {
    view,
    press,
    async type(score: string) {
      await view.get('input').setValue(score)
      await view.get('input').trigger('change')
      await flushPromises()
    },
    field: () => view.get<HTMLInputElement>('input').element.value,
    // False when no level is pressed.
    chosen: () =>
      view.find('[aria-pressed=true]').exists() && view.get('[aria-pressed=true]').text(),
    sent: (kind: 'score/v2' | 'saveScore') =>
      calls.filter(({ path }) => path === `/user/record/info/${kind}/7`).map(({ body }) => body),
  }
}

const edit = '编辑分数或评级'
const tooHigh = '修改的分数不能大于总分30分，改过的总分重批后才生效'

it('rejects more than the full score, and truncates to one decimal', async () => {
  const { press, type, sent, field, view } = showScore()
  await press(edit)
  await type('31')
  expect(notice()).toBe(tooHigh)
  clearToast()
  await press('确定')
  expect(notice()).toBe(tooHigh)
  expect([...sent('score/v2'), ...sent('saveScore')]).toEqual([])

  // The second decimal is cut off, not rounded to 28.6, and 28.5 just reaches 优秀. The service has
  // confirmed it, so it is saved as a number.
  await type('28.55')
  expect(notice()).toBe('分数最多保留1位小数')
  expect(field()).toBe('28.5')
  await press('确定')
  expect(sent('saveScore')).toEqual([{ score: 28.5 }])
  expect(result).toMatchObject({ userScore: 28.5, scoreLevelV2: '优秀' })
  expect(view.emitted('handleReload')).toEqual([[28.5]])
  expect(notice()).toBe('保存成功')
})

it('saves the score of a level that was tapped a moment ago, not the one before', async () => {
  const { press, type, sent } = showScore()
  await press(edit)
  // Leaves a rejected score behind, which the level tapped next has to replace.
  await type('31')
  let answer = () => {}
  network = new Promise((resolve) => (answer = resolve))
  await press('优秀')
  await press('确定')
  // Confirming waits for the lookup; saving at once would send a score that doesn't belong to the
  // level.
  expect(sent('saveScore')).toEqual([])
  answer()
  await flushPromises()
  expect(sent('saveScore')).toEqual([{ score: 28.5 }])
  expect(result.scoreLevelV2).toBe('优秀')
})

it('saves the score in the field after a level lookup has failed, but not while it waits', async () => {
  const { press, sent, chosen, field } = showScore()
  await press(edit)
  isOffline = true
  let answer = () => {}
  network = new Promise((resolve) => (answer = resolve))
  await press('优秀')
  await press('确定')
  answer()
  await flushPromises()
  expect(notice()).toBe('评级查询失败，请稍后重试')
  // The failed lookup puts the former level and score back, and the confirmation that was waiting
  // for it is dropped. The teacher has to confirm again.
  expect([chosen(), field()]).toEqual(['良好', '25'])
  expect(sent('saveScore')).toEqual([])

  isOffline = false
  await press('确定')
  expect(sent('saveScore')).toEqual([{ score: 25 }])
})

// The lookup for 27 fails, so no number has come back, yet the record still gets one.
it('sends a typed score as text when the service has not confirmed it', async () => {
  const { press, type, sent } = showScore()
  await press(edit)
  isOffline = true
  await type('27')
  isOffline = false
  await press('确定')
  expect(sent('saveScore')).toEqual([{ score: '27' }])
  expect(result.userScore).toBe(27)
})

it('keeps what is typed while the settings are open, and never shows it as saved', async () => {
  await openTestPage('/pages/zw/index?id=1')
  const { press, type, field } = showScore()
  await press(edit)
  await type('29')
  await press('前往设置')
  // With 良好 starting at 26, the saved 25 falls to 合格. The typed 29 must survive that refresh.
  levels.良好 = 26
  topPage()!.opener.emit('reloadPage', { isReload: true })
  await flushPromises()
  // Restored before the assertions, so that a failing one doesn't pass the changed level on to
  // later tests.
  levels.良好 = 25
  expect(field()).toBe('29')
  expect(result).toMatchObject({ userScore: 25, scoreLevelV2: '合格' })
})

// Here the editor was never opened, and the settings were opened from outside it, but the saved
// score is still looked up again.
it('takes over a rating scheme that was changed from elsewhere on the page', async () => {
  await openTestPage('/pages/zw/index?id=7')
  const { sent } = showScore()
  await openEssaySettings()
  levels.良好 = 26
  topPage()!.opener.emit('reloadPage', { isReload: true })
  await flushPromises()
  levels.良好 = 25
  expect(result).toMatchObject({ userScore: 25, scoreLevelV2: '合格' })
  expect(sent('score/v2')).toEqual([{ score: 25 }])
})

// Refused on opening, before there is a field to type in.
it('leaves the sample essays as they are', async () => {
  const { press, view } = showScore(readOnlySampleIds[0])
  await press(edit)
  await nextTick()
  expect(notice()).toBe('不能修改示例内容')
  expect(view.find('input').exists()).toBe(false)
})
