/*
 * Opens a small counter twice to show that the second opening starts from fresh state. Its props
 * come from two sides: `name` and the listener from the template, `step` from `openPopup`.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { useFreshPopup } from './useFreshPopup'

const Counter = defineComponent({
  props: { name: String, step: { type: Number, default: 1 } },
  emits: ['counted'],
  setup(props, { emit }) {
    const count = ref(0)
    const add = () => emit('counted', (count.value += props.step))
    return () => h('button', { onClick: add }, `${props.name} ${count.value}`)
  },
})

it('begins anew at each opening, and passes on what the page gives it', async () => {
  const { Popup, openPopup } = useFreshPopup()
  const counted = vi.fn()
  const view = mount(() => h(Popup, { name: 'a', onCounted: counted }))
  expect(view.find('button').exists()).toBe(false)

  openPopup(Counter, { step: 2 })
  await nextTick()
  await view.get('button').trigger('click')
  expect([view.text(), counted.mock.calls]).toEqual(['a 2', [[2]]])

  // The same component gets a new key, so Vue creates it anew and the count of 2 is gone.
  openPopup(Counter)
  await nextTick()
  expect(view.text()).toBe('a 0')
})
