import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import PhotoTextButton from '@/pages/zc/components/PhotoTextButton.vue'
import EnDictationEntry from './EnDictationEntry.vue'

it.each([
  { typed: '', together: 'pear\nfig' },
  { typed: 'apple', together: 'apple\npear\nfig' },
])('reports the words on a photo, and has them after "$typed"', ({ typed, together }) => {
  const props = { modelValue: typed, 'onUpdate:modelValue': () => {} }
  const entry = mount(EnDictationEntry, { props })
  entry.getComponent(PhotoTextButton).vm.$emit('read', 'pear\nfig')
  expect(entry.emitted('update:modelValue')).toEqual([[together]])
  expect(entry.emitted('handleImageWord')).toMatchObject([[{ text: 'pear\nfig' }]])
})
