/*
 * Mounts the two sortable grids with entries that have no id, and checks what reaches the page.
 * The first tests compare cell elements before and after a change, which shows whether cells were
 * kept or made anew. The others follow the shown list through the exposed operations, then look at
 * styles and at touches that bubble out of the grid.
 */
import { mount, type VueWrapper } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { h, nextTick } from 'vue'
import ImgDrag from './ImgDrag.vue'
import SwayDrag from './SwayDrag.vue'

interface Entry {
  name: string
  mark?: string
}
/**
 * Each call makes new objects, and without an id the key belongs to the object, so equal names
 * from two calls do not share a cell.
 */
const entries = (names: string): Entry[] => [...names].map((name) => ({ name }))
const slots = { content: ({ data }: { data: Entry }) => h('i', data.name + (data.mark ?? '')) }
const cellsOf = (grid: VueWrapper) => grid.findAll('.cell').map(({ element }) => element)

it('moves the cells of entries that have no id', async () => {
  const [a, b, c] = entries('ABC')
  const grid = mount(SwayDrag<Entry>, { props: { list: [a, b, c] }, slots })
  const before = cellsOf(grid)
  await grid.setProps({ list: [c, a, b] })
  expect(grid.text()).toBe('CAB')
  expect(cellsOf(grid)).toEqual([before[2], before[0], before[1]])
})

it.each([
  { given: 'XYZ', isForced: false, kept: 3 },
  { given: 'XY', isForced: false, kept: 0 },
  { given: 'XY', isForced: true, kept: 2 },
  { given: 'XYZABC', isForced: true, kept: 3 },
])('ABC becomes $given in $kept of its cells; by force: $isForced', async (update) => {
  const grid = mount(ImgDrag<Entry>, { props: { list: entries('ABC') }, slots })
  const before = cellsOf(grid)
  // Cells are kept by place, not by name: X takes the key of A. XY without force goes through
  // `initList`, which gives new keys, so no cell stays; in XYZABC the last three places had no
  // cell before.
  grid.vm.updateListGently(entries(update.given), update.isForced)
  await nextTick()
  expect(grid.text()).toBe(update.given)
  expect(cellsOf(grid).filter((cell) => before.includes(cell))).toHaveLength(update.kept)
})

it('keeps what it was given, also in a new order, until its list changes', async () => {
  const grid = mount(SwayDrag<Entry>, { props: { list: entries('ABC') }, slots })
  grid.vm.initList(entries('XY'))
  // Only the first place gets a mark; a place without a partner keeps its fields.
  grid.vm.updataList([{ mark: '!' }])
  await nextTick()
  expect(grid.text()).toBe('X!Y')

  // Stands in for a real drag. The new order replaces the entries given to `initList`; otherwise
  // XY would still be shown.
  grid.getComponent({ name: 'DragCells' }).vm.$emit('drop', entries('YX'), true)
  await nextTick()
  expect([grid.text(), grid.emitted('getList')]).toEqual(['YX', [[entries('YX')]]])

  // A new `list` ends what the operations have put in its place, and with `isStopPropagation`
  // `updataList` does nothing, so no mark appears.
  await grid.setProps({ list: entries('DE'), isStopPropagation: true })
  grid.vm.updataList([{ mark: '!' }])
  await nextTick()
  expect(grid.text()).toBe('DE')
})

it.each([
  { props: {}, styles: ['--slide: 300ms', ''] },
  { props: { damping: 60 }, styles: ['--slide: 100ms', ''] },
  { props: { animation: false }, styles: ['--slide: 0s', ''] },
  { props: { isStopPropagation: true }, styles: ['touch-action: none', ''] },
  { props: { slotContentStyle: { padding: '4px' } }, styles: ['', 'padding: 4px'] },
])('looks and feels as $props say', ({ props, styles }) => {
  const grid = mount(SwayDrag<Entry>, { props: { list: entries('A'), ...props }, slots })
  const cell = grid.get('.cell').attributes('style') ?? ''
  // The cell's own style is cut out, so that the first style must be found elsewhere in the grid.
  expect(grid.html().replace(cell, '')).toContain(styles[0])
  expect(cell).toContain(styles[1])
})

it('keeps touches from what is around it', async () => {
  const swipes: boolean[] = []
  for (const isStopPropagation of [false, true]) {
    let isSeen = false
    const around = () =>
      h('div', { onTouchstart: () => (isSeen = true) }, [
        h(SwayDrag<Entry>, { list: entries('A'), isStopPropagation }, slots),
      ])
    await mount(around).get('.cell').trigger('touchstart')
    swipes.push(isSeen)
  }
  expect(swipes).toEqual([true, false])
})
