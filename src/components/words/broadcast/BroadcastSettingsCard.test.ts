/*
 * Drives the settings card as a teacher would, by tapping buttons, and reads back its rows.
 * `mountCard` plays the parent: it feeds each update back as the new `modelValue`, without which a
 * choice would never show in the rows.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import BroadcastSettingsCard from './BroadcastSettingsCard.vue'
import { defaultChoices, type DictationType } from './broadcastSettings'

function mountCard(type: DictationType) {
  const card = mount(BroadcastSettingsCard, {
    props: {
      type,
      modelValue: defaultChoices(type),
      'onUpdate:modelValue': (modelValue) => card.setProps({ modelValue }),
    },
    global: { stubs: { teleport: true } },
  })
  // Finds a button by its exact text or its `aria-label`; if there is none, the test fails here.
  const tap = async (text: string) => {
    await card
      .findAll('button')
      .find((button) => [button.text(), button.attributes('aria-label')].includes(text))!
      .trigger('click')
    await flushPromises()
  }
  const rows = () => card.findAll('.value-cell').map((row) => row.text())
  return { card, tap, rows }
}

it('shows the settings of an English dictation, and changes one', async () => {
  const { card, tap, rows } = mountCard('EnDictation')
  expect(rows()).toEqual([])
  await tap('展开')
  // A row's text is its title followed directly by the chosen label, here those of the default
  // choices.
  expect(rows()).toEqual([
    '播报方式仅英文',
    '读词次数一次',
    '听写顺序顺序',
    '口语切换英音',
    '提示音英文提示',
    '读词间隔5秒',
  ])

  await tap('播报方式：仅英文')
  expect(card.findAll('[aria-checked=true]').map((option) => option.text())).toEqual(['仅英文'])
  await tap('先中后英')
  // '先中后英' has code 3, and the other choices must come through untouched.
  expect(card.props('modelValue')).toEqual({ ...defaultChoices('EnDictation'), modeType: 3 })
  expect(rows()[0]).toBe('播报方式先中后英')

  await tap('收起')
  expect(rows()).toEqual([])
})

it('leaves out of a Chinese dictation what is English', async () => {
  const { tap, rows } = mountCard('Dictation')
  await tap('展开')
  expect(rows()).toEqual(['读词次数一次', '听写顺序顺序', '提示音是', '读词间隔3秒'])
})
