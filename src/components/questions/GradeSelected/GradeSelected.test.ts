/*
 * Mounts the grade chooser with a working v-model and a stubbed list of two grades, and finds its
 * buttons by their text. One test opens it through the exposed method, whose promise must settle
 * on confirmation alone. The other opens it by tapping, and follows the tip that comes after the
 * first choice.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import GradeSelected from './GradeSelected.vue'

const grades = {
  code: 200,
  data: [
    { label: '三年级', value: 'GRADE_3' },
    { label: '八年级', value: 'GRADE_8' },
  ],
}

/**
 * Feeds each update back as a prop, as a parent with v-model would. The handler may refer to
 * `chooser` before it is assigned because it runs only after mounting.
 */
function mountChooser() {
  const chooser = mount(GradeSelected, {
    props: {
      modelValue: null as string | null,
      'onUpdate:modelValue': (modelValue: string | null) => chooser.setProps({ modelValue }),
    },
  })
  const tap = async (text: string) => {
    const buttons = chooser.findAll('button, [role=button]')
    // Several buttons can begin with the same text, so the last one in document order is taken.
    await buttons.findLast((button) => button.text().startsWith(text))!.trigger('click')
  }
  return { chooser, tap }
}

/**
 * The `show` prop is checked too, because the text of a closed popup may still be rendered.
 */
const isShown = (chooser: ReturnType<typeof mountChooser>['chooser'], button: string) =>
  chooser
    .findAllComponents({ name: 'van-popup' })
    .some((p) => p.props('show') && p.text().includes(button))

it('resolves once a grade is confirmed, and never when the popup is closed', async () => {
  stubService(() => grades)
  const { chooser, tap } = mountChooser()
  await flushPromises()
  const answers: string[] = []

  // Not awaited: this promise must stay pending once the popup is closed, so awaiting it would
  // hang the test.
  void chooser.vm.handleOpenGradePopup().then(() => answers.push('first'))
  await flushPromises()
  await chooser.get('[aria-label=关闭]').trigger('click')

  void chooser.vm.handleOpenGradePopup().then(() => answers.push('second'))
  await flushPromises()
  // No grade has been picked yet, so confirming only brings up the toast and leaves the popup
  // open.
  await tap('确认提交')
  expect(dialogs.toast?.text).toBe('请选择年级')
  expect(isShown(chooser, '确认提交')).toBe(true)

  await tap('八年级')
  await tap('确认提交')
  await flushPromises()
  // Opening the popup again and confirming must not settle the first promise belatedly.
  expect(answers).toEqual(['second'])
  expect(chooser.props('modelValue')).toBe('GRADE_8')
  expect(isShown(chooser, '确认提交')).toBe(false)
  expect(isShown(chooser, '我已了解')).toBe(false)
})

it('shows the multi-column tip only once', async () => {
  stubService(() => grades)
  const { chooser, tap } = mountChooser()
  await flushPromises()
  // The first round picks a grade and gets the tip, which has to be dismissed. The second round
  // confirms without picking, so the tip must stay away and the value must still be GRADE_8 at the
  // end.
  for (const isExplained of [true, false]) {
    await tap('选择年级')
    if (isExplained) await tap('八年级')
    await tap('确定')
    expect(isShown(chooser, '我已了解')).toBe(isExplained)
    if (isExplained) await tap('我已了解')
  }
  expect(chooser.props('modelValue')).toBe('GRADE_8')
})
