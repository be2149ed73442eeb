/*
 * Types a text under one of the two tabs, then has the child sheet deliver two verses as its
 * choose event would. Under AI出题 they join the single text on a line of their own, with no leading
 * line break when nothing was typed; under 手动录题 each becomes a text area after the typed one.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { newInput } from '@/pages/zc/components/scenes/sceneInput'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import PassageParts from './components/PassageParts.vue'
import SceneDictation from './index.vue'

it.each([
  ['AI出题', '会当凌绝顶', ['会当凌绝顶\n海内存知己。天涯若比邻。\n']],
  ['AI出题', '', ['海内存知己。天涯若比邻。\n']],
  ['手动录题', '会当凌绝顶', ['会当凌绝顶', '海内存知己。', '天涯若比邻。']],
])('adds verses of textbooks to those typed under %s: "%s"', async (way, typed, texts) => {
  stubService(() => ({ code: 200, data: [] }))
  await openTestPage('/pages/zc/chinese/sceneDictation/index')
  const page = mount(SceneDictation, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await page
    .findAll('[role=tab]')
    .find((tab) => tab.text() === way)!
    .trigger('click')
  await page.get('textarea').setValue(typed)
  const chosen = ['海内存知己。', '天涯若比邻。'].map((verse) => newInput(verse))
  await page.getComponent(PassageParts).vm.$emit('choose', [chosen, []])
  expect(page.findAll('textarea').map(({ element }) => element.value)).toEqual(texts)
})
