/*
 * Checks that `clean` is applied to typed text, but only once an input method has finished
 * composing.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import TextField from './TextField.vue'

it('cuts typed text, but not the letters from which an input method makes a character', async () => {
  const field = mount(TextField, {
    props: {
      modelValue: '',
      label: '汉字',
      autocomplete: 'off',
      clean: (text) => text.slice(0, 5),
    },
  })
  const input = field.get('input')
  // Six letters exceed the limit of five, yet stay while `isComposing` is set; `compositionend`
  // then cuts them to `zhuan`.
  input.element.value = 'zhuang'
  input.element.dispatchEvent(new InputEvent('input', { isComposing: true }))
  expect(input.element.value).toBe('zhuang')
  await input.trigger('compositionend')
  expect(input.element.value).toBe('zhuan')
  await input.setValue('一二三四五六')
  expect(field.emitted('update:modelValue')!.at(-1)).toEqual(['一二三四五'])
})
