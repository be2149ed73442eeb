/*
 * Mounts the homework form, new or loaded by the query, over a service whose answers each test
 * lists by a part of the path. The tests emit scanRulePicked in place of the page where rules are
 * chosen, tap the last button to save, and look at the body that was sent. Together they cover
 * what blocks a save, which classes and rules the form shows, and when a change of rule needs a
 * confirmation.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { appEvents } from '@/platform/appEvents'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { hasUnsavedWork } from '@/platform/unfinishedWork'
import { openTestPage, stubService } from '@/testSupport'
import { toTemplate } from './components/rules/scanRule'
import NewScanHomework from './new.vue'

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}))

/**
 * Without an item code or points, the converters must fill in both. All rules made here share the
 * code r and differ in name alone.
 */
const rule = (ruleName: string) => ({ ruleCode: 'r', ruleName, ruleItems: [{ itemName: '好' }] })
const homework = { id: '7', title: '抄写', classIds: ['1', '8', '9'], className: '一班，二班' }

async function openForm(query: string, answers: Record<string, unknown>) {
  // The first key that occurs in the path decides. Its answer is awaited, so a pending promise
  // holds the reply back, and a path without an answer gets code 500.
  const calls = stubService(async ({ path }) => {
    const name = Object.keys(answers).find((part) => path.includes(part))
    const data = name && (await answers[name])
    return data === undefined ? { code: 500 } : { code: 200, data }
  })
  await openTestPage(`/pages/homework/scan/new${query}`)
  const page = mount(NewScanHomework, {
    global: { provide: { [pageKey as symbol]: topPage()! } },
  })
  await flushPromises()
  return {
    page,
    async send() {
      await page.findAll('button').at(-1)!.trigger('click')
      await flushPromises()
      // Yields the body of the first create or update so far, or undefined when none was sent.
      // Calls from earlier taps count as well.
      return calls.find(({ path }) => /create|update/.test(path))?.body
    },
  }
}

it('cannot save a homework that has not loaded', async () => {
  // There is no answer for the detail request, so it fails with code 500 while the class list
  // loads.
  const { page, send } = await openForm('?homeworkId=7', { 'manage/list': [] })
  expect(page.text()).toContain('作业详情加载失败')
  expect(page.text()).not.toContain('保存修改')
  expect(await send()).toBeUndefined()
})

it('names the classes of a homework that are not the own ones, and sends none', async () => {
  // Class 1 is in the teacher's list but has no name there. Classes 8 and 9 are missing from it,
  // so their names have to come from the homework's className.
  const { page, send } = await openForm('?id=7', {
    detail: homework,
    'manage/list': [{ id: 1, name: '', gradeStr: '', classNum: '' }],
    Level: [rule('模板')],
    update: true,
  })
  const classes = page.findAll('[role=checkbox]')
  expect(classes.map((item) => [item.text(), item.attributes('aria-checked')])).toEqual([
    ['未命名班级', 'true'],
    ['一班', 'true'],
    ['二班', 'true'],
  ])
  // It has no rule, so the template is only offered.
  expect(await send()).toEqual({ id: '7', title: '抄写', content: '', scoreRules: null })
})

it('keeps a rule that was picked before the templates arrive', async () => {
  // The promise runs its function at once, so arrive is set before the request is made, and the
  // templates stay pending until the test calls it.
  let arrive!: (templates: unknown) => void
  const { page, send } = await openForm('?id=7', {
    detail: homework,
    'manage/list': [],
    Level: new Promise((resolve) => (arrive = resolve)),
    update: true,
  })
  appEvents.emit('scanRulePicked', {
    ruleCode: 'r2',
    ruleName: '朗读',
    ruleItems: [{ itemCode: 'lv7', itemName: '流利', points: 2.5, sort: 1 }],
  })
  // The templates come after the pick. The form must go on showing 朗读 and send its entry with the
  // code lv7 unchanged.
  arrive([rule('模板')])
  await flushPromises()
  expect(page.text()).toContain('朗读')
  expect(await send()).toMatchObject({
    scoreRules: {
      ruleName: '朗读',
      ruleItems: [{ itemCode: 'lv7', itemName: '流利', points: 2.5, sort: 1 }],
    },
  })
})

it('says what another rule does to the pupils who have been rated, before it is saved', async () => {
  const levels = (name: string, points: number) => ({
    ruleName: name,
    ruleItems: [{ itemCode: 'lv1', itemName: name, points }],
  })
  // Both rules use the code lv1, so the pupil's hand-in would silently turn from +3 to -1 if
  // nobody asked.
  const { send } = await openForm('?id=7', {
    detail: { ...homework, scoreRules: levels('良好', 3) },
    submitInfo: [{ studentId: '1', submitStatus: '1', itemCode: 'lv1' }],
    update: true,
  })
  appEvents.emit('scanRulePicked', toTemplate(levels('潦草', -1), 0))
  // The save waits for the answer to the question, so nothing has been sent yet.
  expect(await send()).toBeUndefined()
  expect(dialogs.modals[0].content).toBe('1名学生的“良好（+3分）”将变为“潦草（-1分）”')
  dialogs.modals[0].answer('refused')
  await flushPromises()
  // After the refusal, another tap asks again instead of saving.
  expect(await send()).toBeUndefined()
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(await send()).toMatchObject({ scoreRules: { ruleName: '潦草' } })
})

it('asks before a rule that she has changed is lost, or a template takes its place', async () => {
  const { page } = await openForm('', { 'manage/list': [], Level: [rule('模板')] })
  await page.get('[role=switch]').trigger('click')
  // Emits a pick as the rule page would, and returns the heading, which shows the rule now in the
  // form.
  const pick = async (name: string) => {
    appEvents.emit('scanRulePicked', toTemplate(rule(name), 0))
    await flushPromises()
    return page.get('h2').text()
  }
  expect(await pick('朗读')).toContain('朗读')
  // Picking a rule doesn't count as unsaved work, so a further pick could replace it without a
  // question. Typing in one of its fields changes that.
  expect(hasUnsavedWork()).toBe(false)
  await page.get('[placeholder=规则名称]').setValue('响亮')
  expect(hasUnsavedWork()).toBe(true)
  // The heading stays at 朗读 while the question is open; 抄写 takes over once it is confirmed.
  expect(await pick('抄写')).toContain('朗读')
  expect(dialogs.modals[0].content).toContain('会覆盖')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(page.get('h2').text()).toContain('抄写')
})
