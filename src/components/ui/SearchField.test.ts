/*
 * Checks that Enter emits `search` once, but not when it belongs to an input method, as told by
 * `isComposing` or by key code 229.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import SearchField from './SearchField.vue'

it.each([
  ['Enter', {}, 1],
  ['Enter that ends typing Chinese', { isComposing: true }, 0],
  ['Enter that has ended typing Chinese, in Safari', { keyCode: 229 }, 0],
])('%s', (_, event, searches) => {
  const field = mount(SearchField, { props: { modelValue: '春', label: '搜索' } })
  field.get('input').element.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', ...event }))
  expect(field.emitted('search') ?? []).toHaveLength(searches)
})
