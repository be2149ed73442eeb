/*
 * Checks how the bar draws its selected tab and when it emits `change`. The selected tab has a
 * side piece only where it has a neighbour.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import SubsectionBar from './SubsectionBar.vue'

const list = [{ name: '作文' }, { name: '稿纸' }, { name: '文档' }]

it.each([
  [0, ['right']],
  [1, ['left', 'right']],
  [2, ['left']],
])('raises tab %i at its %s', (current, sides) => {
  const bar = mount(SubsectionBar, { props: { list, current } })
  // The second class of a side piece names its direction.
  const drawn = bar.findAll('[aria-selected=true] .side').map((side) => side.classes()[1])
  expect(drawn).toEqual(sides)
})

it('reports only taps that change the tab', async () => {
  const bar = mount(SubsectionBar, { props: { list } })
  await bar.setProps({ current: 1 })
  expect(bar.get('[aria-selected=true]').text()).toBe('稿纸')
  // Tab 1 is already current, so only the next tap, on tab 2, is reported.
  await bar.findAll('button')[1].trigger('click')
  await bar.findAll('button')[2].trigger('click')
  expect(bar.emitted('change')).toEqual([[2]])
})
