/*
 * Mounts the whole wizard on a form that already stands at some step, while a stubbed service
 * answers by path. The tests press the primary button and read the outcome from the form in
 * `modelValue` or from the recorded dialogs. Flushing the promises lets the answers reach the
 * wizard before the next press.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import AddPupils from './scoreTable/AddPupils.vue'
import ScoreTable from './scoreTable/ScoreTable.vue'
import UnknownPupil from './scoreTable/UnknownPupil.vue'
import ScoreWizard from './ScoreWizard.vue'

// A list with a single class selects it, with its id turned into a string. A failed answer selects
// none, yet the wizard must not stay blocked by it.
it.each([
  { classes: { code: 200, data: [{ id: 7, name: '苹果班' }] }, classId: '7' },
  { classes: { code: 500 }, classId: '' },
])('goes on once the classes are answered for: $classes.code', async ({ classes, classId }) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // The service holds its answers back until `answer` is called, so the first press surely happens
  // while the classes are still pending.
  let answer!: () => void
  const isAnswered = new Promise<void>((resolve) => (answer = resolve))
  stubService(async ({ path }) => {
    await isAnswered
    return path.endsWith('/list') ? classes : { code: 200, data: null }
  })
  const draft = { send: vi.fn(), clearDraft: vi.fn(), goBack: vi.fn() }
  const wizard = mount(ScoreWizard, { props: { modelValue: newSheetForm(), draft } })
  const goOn = async () => {
    await wizard.get('footer .van-button--primary').trigger('click')
    return wizard.props('modelValue')
  }
  expect(await goOn()).toMatchObject({ step: 1, classId: '' })
  answer()
  await flushPromises()
  expect(await goOn()).toMatchObject({ step: 2, classId })
})

it('saves the row that is being edited before it goes on', async () => {
  // Both pupils have the same name and the rows carry no id, so the name alone cannot tell which
  // pupil a row belongs to.
  const pupils = ['1', '2'].map((id) => ({ id, name: '张伟' }))
  stubService(({ path }) => ({ code: 200, data: path.includes('/student/') ? pupils : null }))
  const form = { ...newSheetForm(), classId: '7', step: 3 }
  form.rows = pupils.map(({ name }) => newRow({ studentId: null, name, studentNo: '' }, form))
  const draft = { send: vi.fn(), clearDraft: vi.fn(), goBack: vi.fn() }
  const wizard = mount(ScoreWizard, { props: { modelValue: form, draft } })
  await flushPromises()
  const table = wizard.getComponent(ScoreTable)
  await table.vm.edit(wizard.props('modelValue').rows[0])
  // The choice is made in the row being edited, and the test does not save it. The press on the
  // button has to do that.
  await table.getComponent(UnknownPupil).vm.$emit('choose', pupils[0])
  await wizard.findAll('.van-button--primary').at(-1)!.trigger('click')
  await flushPromises()
  // One unknown pupil is left of two. Had the choice been lost, both rows would still count as
  // unknown.
  expect(dialogs.modals[0].content).toContain('1名学生不在班级名单')
})

it('offers whoever is missing in an import before it goes on', async () => {
  // The ids come from the index: 张伟 is '0' and has a row, 李想 is '1' and is missing from the table.
  const pupils = ['张伟', '李想'].map((name, id) => ({ id: `${id}`, name }))
  stubService(({ path }) => ({ code: 200, data: path.includes('/student/') ? pupils : null }))
  const form = { ...newSheetForm(), classId: '7', step: 3, imported: [null] }
  form.rows = [newRow({ studentId: '0', name: '张伟', studentNo: '' }, form)]
  const draft = { send: vi.fn(), clearDraft: vi.fn(), goBack: vi.fn() }
  const wizard = mount(ScoreWizard, { props: { modelValue: form, draft } })
  await flushPromises()
  const next = wizard.get('footer .van-button--primary')
  await next.trigger('click')
  await flushPromises()
  // The first press offers the missing pupil without a dialog; the second one, with nothing added,
  // brings up the warning.
  expect([wizard.findComponent(AddPupils).exists(), dialogs.modals]).toEqual([true, []])
  await next.trigger('click')
  await flushPromises()
  expect(dialogs.modals[0].title).toBe('发现未录入成绩的学生')
})

it('leads through the table that returns after a closed app, if a pupil has joined the class since', async () => {
  stubService(({ path }) => ({
    code: 200,
    data: path.includes('/student/') ? [{ id: '1', name: '张伟' }] : null,
  }))
  // The form returns at step 4 with a row that has no id, though the class list now holds a pupil
  // of that name. The wizard must fill in the id and step back to 3.
  const form = { ...newSheetForm(), classId: '7', step: 4 }
  form.rows = [newRow({ studentId: null, name: '张伟', studentNo: '' }, form)]
  const draft = { send: vi.fn(), clearDraft: vi.fn(), goBack: vi.fn() }
  const wizard = mount(ScoreWizard, { props: { modelValue: form, draft } })
  await flushPromises()
  expect(wizard.props('modelValue')).toMatchObject({ step: 3, rows: [{ studentId: '1' }] })
})
