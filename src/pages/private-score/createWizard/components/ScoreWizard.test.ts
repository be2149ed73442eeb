import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { stubService } from '@/testSupport'
import { deepClone } from '@/utils/deepClone'
import ScoreWizard from './ScoreWizard.vue'

const draft = { send: () => new Promise<never>(() => {}), clearDraft: vi.fn(), goBack: vi.fn() }

it.each([
  { classes: { code: 200, data: [{ id: 7, name: '苹果班' }] }, classId: '7' },
  { classes: { code: 500 }, classId: '' },
])('goes on once the classes are answered for: $classes.code', async ({ classes, classId }) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let answer!: () => void
  const isAnswered = new Promise<void>((resolve) => (answer = resolve))
  stubService(async ({ path }) => {
    await isAnswered
    return path.endsWith('/list') ? classes : { code: 200, data: null }
  })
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

it.each([
  ['the class has a new list', [], '2'],
  ['he has left, and another has his name', [{ studentId: '1', studentName: '王小明' }], '1'],
])('corrects published scores of a pupil whose id is gone: %s', async (_, records, owner) => {
  const edited = { ...newSheetForm(), sheetId: '5', classId: '7', step: 4 }
  edited.rows = [newRow({ studentId: '1', name: '王小明', studentNo: '' }, edited)]
  const sheet = { sheetVO: { id: 5, classId: 7 }, subjects: [], records }
  stubService(({ path }) => ({
    code: 200,
    data: path.includes('/sheet/') ? sheet : [{ id: 2, name: '王小明' }],
  }))
  const wizard = mount(ScoreWizard, { props: { modelValue: deepClone(edited), edited, draft } })
  await wizard.get('footer .van-button--primary').trigger('click')
  await flushPromises()
  expect(wizard.props('modelValue').rows[0].studentId).toBe(owner)
})
