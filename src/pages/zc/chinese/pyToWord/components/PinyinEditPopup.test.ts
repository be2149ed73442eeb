/*
 * Mounts the popup with a word of two syllables, changes the first one or both through its
 * buttons, and then presses back. Only with both changed is a question before closing expected.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { closeTopLayer as pressBack } from '@/platform/pages/backButton'
import { openTestPage } from '@/testSupport'
import PinyinEditPopup from './PinyinEditPopup.vue'

/**
 * Gives one entry per blank-separated part, so 'chun tian' and '春 天' both yield two that match by
 * position.
 */
const shown = (text: string) => text.split(' ').map((char) => ({ char, isShow: true }))

it.each([
  [1, 0],
  [2, 1],
])('after %i corrected syllables, the back button asks %i times', async (syllables, times) => {
  await openTestPage('/pages/zc/chinese/pyToWord/wordSelect')
  const popup = mount(PinyinEditPopup)
  onTestFinished(() => popup.unmount())
  const pinyin = 'chun tian'
  popup.vm.open({
    word: '春天',
    pinyin,
    charList: shown('春 天'),
    pinyinList: shown(pinyin),
  } as never)
  await flushPromises()
  for (const character of popup.findAll('[aria-pressed]').slice(0, syllables)) {
    await character.trigger('click')
    await popup.get('[aria-label=x]').trigger('click')
  }
  pressBack()
  expect(dialogs.modals).toHaveLength(times)
  // With one syllable no modal is open, hence the optional call.
  dialogs.modals[0]?.answer('confirmed')
})
