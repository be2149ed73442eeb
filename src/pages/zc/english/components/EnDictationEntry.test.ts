import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import PhotoTextButton from '@/pages/zc/components/PhotoTextButton.vue'
import EnDictationEntry from './EnDictationEntry.vue'

it.each([
  { typed: '', submitted: 'pear\nfig' },
  { typed: 'apple', submitted: 'apple\npear\nfig' },
])('submits the words on a photo after "$typed"', ({ typed, submitted }) => {
  const props = { modelValue: typed, 'onUpdate:modelValue': () => {} }
  const entry = mount(EnDictationEntry, { props })
  entry.getComponent(PhotoTextButton).vm.$emit('read', 'pear\nfig')
  expect(entry.emitted('handleImageWord')).toEqual([[submitted]])
})
