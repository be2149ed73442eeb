/*
 * Switches the type of a question in the mounted settings panel and reads the result from the same
 * reactive object, which the panel changes in place. Only the default title follows the type; one
 * that the teacher typed stays.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import { newPinyinQuestion } from '@/pages/zc/chinese/pyToWord/newPinyinQuestion'
import PinyinConfig from './config.vue'

it.each([
  ['看拼音写词语', '看词语写拼音'],
  ['第一课', '第一课'],
])('titled "%s", a sheet of pinyin to write is then titled "%s"', async (title, becomes) => {
  const question = reactive(newPinyinQuestion())
  question.config.title = title
  const panel = mount(PinyinConfig, { props: { modelValue: question, loading: false } })
  await panel
    .findAll('button')
    .find((button) => button.text() === '看词语写拼音')!
    .trigger('click')
  expect(question.config).toMatchObject({ type: 1, title: becomes })
})
