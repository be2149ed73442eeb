/*
 * Emits the text of a photo from the button inside the card and checks what the card passes on.
 * The text 默认 is replaced without a question, any other text here only after a confirmation, and
 * 3022 characters are cut to 3000.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { PhotoText } from '@/api/questions/photoText'
import { dialogs } from '@/platform/dialogs'
import LongTextCard from './LongTextCard.vue'

it.each([
  ['默认', undefined, '题'.repeat(3000)],
  ['写秋天', 'confirmed', '题'.repeat(3000)],
  ['写秋天', 'dismissed', undefined],
] as const)('replaces "%s" by the text of a photo, %s: %s', async (modelValue, answer, text) => {
  const props = { modelValue, title: '作文题目', placeholder: '', photoLabel: '拍照' }
  const card = mount(LongTextCard, { props: { ...props, photo: PhotoText.task } })
  card.getComponent({ name: 'ReadPhotoButton' }).vm.$emit('read', '题'.repeat(3022))
  expect(dialogs.modals).toHaveLength(answer ? 1 : 0)
  // `pop` also removes the dialog, so the next case counts from none.
  if (answer) dialogs.modals.pop()!.answer(answer)
  await flushPromises()
  // A dismissed dialog emits nothing, so both sides are undefined.
  expect(card.emitted('update:modelValue')?.[0]).toEqual(text && [text])
})
