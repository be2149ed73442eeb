import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { openPage } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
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
  const wizard = mount(ScoreWizard, { props: { modelValue: newSheetForm(), editedId: '' } })
  const goOn = async () => {
    await wizard.get('footer .van-button--primary').trigger('click')
    return wizard.props('modelValue')
  }
  expect(await goOn()).toMatchObject({ step: 1, classId: '' })
  answer()
  await flushPromises()
  expect(await goOn()).toMatchObject({ step: 2, classId })
})

it('has its opener load the sheet again, although the reply to an edit got lost', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  stubService(() => new Response('', { status: 502 }))
  await openTestPage('/pages/private-score/gradeDetails/index')
  const updateSheet = vi.fn()
  await openPage('/pages/private-score/createWizard/index?sheetId=1', { on: { updateSheet } })
  const form = { ...newSheetForm(), step: 4, classId: '7' }
  form.rows = [newRow({ studentId: '2', name: '王一', studentNo: '' }, form)]
  const wizard = mount(ScoreWizard, {
    props: { modelValue: form, editedId: '1' },
    global: { provide: { [pageKey as symbol]: topPage() } },
  })
  await wizard.get('footer .van-button--primary').trigger('click')
  await flushPromises()
  expect(updateSheet).toHaveBeenCalledOnce()
})
