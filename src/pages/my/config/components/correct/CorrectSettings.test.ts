/*
 * Mounts the grading preferences against a stubbed service and works them by their accessible
 * names. The tests follow values from the service's reply to the rows and back into the requests,
 * and cover the rating scheme from loading through editing to saving. Each test opens its own form
 * and can replace single answers of the service.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import CorrectSettings from './CorrectSettings.vue'

/**
 * The second level has its bounds as texts, so a request with numbers proves the conversion.
 */
const levels = [
  { name: '甲', min: 60, max: 100 },
  { name: '乙', min: '0', max: '60' },
]
const preset = { schemeName: '两级', sort: 1, items: levels }

type Answers = Record<string, (body: unknown) => unknown>

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // The dialogs are shared by the tests here, so an old toast could satisfy a later check.
  dialogs.toast = undefined
})

async function openForm(answers: Answers = {}) {
  const replies: Answers = {
    'GET /user/config/correct': () => ({}),
    'GET /system/correct/commentStyle': () => [{ styleStr: '亲切鼓励' }],
    'GET /user/config/scoreLevel': () => null,
    'GET /user/config/scoreLevel/default': () => [preset],
    ...answers,
  }
  const calls = stubService(async ({ method, path, body }) => {
    // A path without an answer replies true, which lets a save succeed unless a test says
    // otherwise.
    const answer = replies[`${method} ${path}`] ?? (() => true)
    return { code: 200, data: (await answer(body)) ?? null }
  })
  const onHandleReload = vi.fn()
  const view = mount(CorrectSettings, { props: { onHandleReload } })
  await flushPromises()
  return {
    view,
    onHandleReload,
    /** What a row shows. */
    row: (title: string) =>
      view.find(`[aria-label^="${title}："]`).attributes('aria-label')!.split('：')[1],
    async press(name: string) {
      const buttons = view.findAll('button, [role=switch]')
      // A row's label also holds its value after the colon, so only the part before it is
      // compared.
      const label = (button: (typeof buttons)[0]) =>
        button.attributes('aria-label')?.split('：')[0] ?? button.text()
      await buttons.find((button) => label(button) === name)!.trigger('click')
      await flushPromises()
    },
    posted: (path: string) =>
      calls.filter((call) => call.method === 'POST' && call.path === path).map(({ body }) => body),
  }
}

it('shows values that it does not know, and sends them back unchanged', async () => {
  // The first three values are in no list of choices: 5 and 2 show the last choice, 3 shows
  // nothing.
  const odd = { correctLevel: 5, sentenceMarkStyle: 3, polishLimitLevel: 2, scoreStandard: 60 }
  const { row, press, posted } = await openForm({
    'GET /user/config/correct': () => ({ ...odd, overallCommentLengthType: 0, later: ['x'] }),
  })
  const titles = ['分数严格程度', '句子划线样式', '润色字数严格程度', '总评详略', '旁批类型']
  expect(titles.map(row)).toEqual(['宽松', '', '非常严格', '适中（约80-120字）', ''])
  expect(posted('/user/config/correct')).toEqual([])

  await press('作文润色')
  expect(posted('/user/config/correct')).toEqual([])
  await press('老师总评')
  // A comment length of 0 is shown as the middle choice and goes back as 2; the unknown `later`
  // must survive.
  const expected = { ...odd, overallCommentLengthType: 2, later: ['x'], overallComment: false }
  expect(posted('/user/config/correct')).toEqual([expect.objectContaining(expected)])
})

it.each([
  ['is 适中', 2, 2],
  // Shown as 宽松.
  ['is unknown', 5, 3],
])('opens the wheel where a choice stands that %s', async (_, correctLevel, confirmed) => {
  const { view, press, posted } = await openForm({
    'GET /user/config/correct': () => ({ correctLevel }),
  })
  await press('分数严格程度')
  await press('确定')
  // Confirming an unchanged choice may send nothing, and then the old level stands in. For 5 that
  // would fail, so 3 must really be sent.
  const [sent = { correctLevel }] = posted('/user/config/correct') as [{ correctLevel: number }?]
  expect(sent.correctLevel).toBe(confirmed)
  view.unmount()
})

it('starts from a copy of the first preset, and saves numbers', async () => {
  const { view, row, press, posted, onHandleReload } = await openForm()
  expect(row('自定义评级方案')).toBe('甲、乙')
  await press('自定义评级方案')
  await view.get('[aria-label="第1级的名称"]').setValue('优')
  // Moves the shared boundary from 60 to 57, with the point still typed: the second level's upper
  // bound must follow.
  await view.get('[aria-label="第1级的最低比例"]').setValue('57.')
  expect(row('自定义评级方案')).toBe('优、乙')
  // The preset keeps its name 甲, as only the copy was edited.
  expect(view.get('.presets').text()).toContain('甲乙')
  await press('保存评级方案')
  // The scheme's name is put together from the level names and replaces that of the preset.
  expect(posted('/user/config/scoreLevel')).toEqual([
    {
      schemeName: '优乙',
      sort: 1,
      items: [
        { name: '优', min: 57, max: 100 },
        { name: '乙', min: 0, max: 57 },
      ],
    },
  ])
  expect(onHandleReload).toHaveBeenCalledOnce()
})

it('asks before an unsaved scheme is closed, and shows the saved one again', async () => {
  const { view, row, press } = await openForm()
  await press('自定义评级方案')
  await press('关闭')
  expect(dialogs.modals).toEqual([])
  await press('自定义评级方案')
  await view.get('[aria-label="第1级的名称"]').setValue('优')
  await press('关闭')
  dialogs.modals[0].answer('refused')
  await flushPromises()
  expect(row('自定义评级方案')).toBe('优、乙')
  await press('关闭')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(row('自定义评级方案')).toBe('甲、乙')
})

it('cuts a long name, and refuses what is no number or no scheme', async () => {
  const { view, press, posted } = await openForm()
  await press('自定义评级方案')
  const name = view.get<HTMLInputElement>('[aria-label="第1级的名称"]')
  await name.setValue('非常优秀')
  // The fifth character is refused and the field falls back to the four before it.
  await name.setValue('非常优秀啊')
  expect([dialogs.toast?.text, name.element.value]).toEqual([
    '评级项名称不能超过4个字符',
    '非常优秀',
  ])
  const bound = view.get<HTMLInputElement>('[aria-label="第1级的最低比例"]')
  await bound.setValue('六十')
  expect(dialogs.toast?.text).toBe('分数达标比例需要是数字')
  // Leaving the field brings back the last valid bound.
  await bound.trigger('change')
  expect(bound.element.value).toBe('60')
  await bound.setValue('')
  await press('保存评级方案')
  expect(dialogs.toast?.text).toBe('评级方案不合理,请修改后再尝试保存')
  expect(posted('/user/config/scoreLevel')).toEqual([])
})

it('shows and edits no scheme before it has read her own', async () => {
  const own = vi.fn().mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce({})
  // Reversed, to tell her own levels from those of the preset.
  own.mockResolvedValue({ schemeName: '', sort: 0, items: [...levels].reverse() })
  const { view, row, press, posted } = await openForm({ 'GET /user/config/scoreLevel': own })
  expect(row('自定义评级方案')).toBe('加载失败，点击重试')
  // A press on the failed row loads again; this second attempt fails as well, so nothing opens.
  await press('自定义评级方案')
  expect(dialogs.toast?.text).toBe('评级方案加载失败，请稍后重试')
  expect(view.find('[aria-label="第1级的名称"]').exists()).toBe(false)

  await press('自定义评级方案')
  expect(row('自定义评级方案')).toBe('乙、甲')
  expect(view.find('[aria-label="第1级的名称"]').exists()).toBe(true)
  expect(posted('/user/config/scoreLevel')).toEqual([])
})

// With neither an own scheme nor a preset the list of levels is empty, and a scheme needs at least
// two.
it('never saves an empty scheme', async () => {
  const { press, posted } = await openForm({ 'GET /user/config/scoreLevel/default': () => [] })
  await press('自定义评级方案')
  await press('保存评级方案')
  expect(dialogs.toast?.text).toBe('评级方案不合理,请修改后再尝试保存')
  expect(posted('/user/config/scoreLevel')).toEqual([])
})

it('tells the page that opened the settings, even after they have closed', async () => {
  let answer: (reply: unknown) => void = () => {}
  const { view, press, onHandleReload } = await openForm({
    'POST /user/config/scoreLevel': () => new Promise((resolve) => (answer = resolve)),
  })
  await press('自定义评级方案')
  await press('保存评级方案')
  view.unmount()
  answer(true)
  await flushPromises()
  // Vue ignores events that an unmounted component emits, so the callback has to be reached
  // without one.
  expect(onHandleReload).toHaveBeenCalledOnce()
})
