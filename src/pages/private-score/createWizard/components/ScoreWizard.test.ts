import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { stubService } from '@/testSupport'
import ScoreWizard from './ScoreWizard.vue'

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
