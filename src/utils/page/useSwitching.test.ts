/*
 * Tests switching between pupils with the real tab strip and record loader. `openPage` connects
 * them as a page would: a tap sets `activeIndex`, which reloads, and the loader calls `load` with
 * a request that stays open until the test lets its reply arrive. What counts is what the page
 * then shows, selects and marks as busy.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, ref, useTemplateRef } from 'vue'
import LoadedRecord from '@/components/ui/LoadedRecord.vue'
import TabStrip from '@/components/ui/TabStrip.vue'
import { useSwitching } from './useSwitching'

const ids = ['甲', '乙', '丙']

/** A page of three pupils that begins with the first one. Each reply waits for the test. */
async function openPage() {
  const replies: Array<{ id: string; arrive(failed?: boolean): Promise<unknown> }> = []
  const request = (id: string) =>
    new Promise<{ id: string }>((resolve, reject) => {
      const arrive = (failed = false) => {
        if (failed) reject(new Error('offline'))
        else resolve({ id })
        // Whoever awaits `arrive` continues only when the promises that follow the reply have
        // settled, so the page can be read at once.
        return flushPromises()
      }
      replies.push({ id, arrive })
    })
  const page = mount({
    components: { LoadedRecord, TabStrip },
    setup() {
      const shown = ref<{ id: string }>()
      const loader = useTemplateRef<{ reload(): Promise<void> }>('loader')
      const { load, activeIndex, nextIndex } = useSwitching({
        // Before the first reply no record is shown, and the page begins with this pupil.
        shownId: () => shown.value?.id ?? '甲',
        ids: () => ids,
        refresh: () => loader.value!.reload(),
      })
      return () => [
        h(TabStrip, {
          names: ids,
          modelValue: activeIndex.value,
          pending: nextIndex.value,
          'onUpdate:modelValue': (index: number) => (activeIndex.value = index),
        }),
        h(
          LoadedRecord<{ id: string }>,
          {
            ref: 'loader',
            load: () => load(request),
            modelValue: shown.value,
            'onUpdate:modelValue': (loaded) => (shown.value = loaded),
          },
          { default: ({ record }: { record: { id: string } }) => h('p', record.id) },
        ),
      ]
    },
  })
  // The first load is answered here, so in the tests the replies to taps begin at index 1.
  await replies[0].arrive()
  return {
    replies,
    tap: (id: string) => page.findAll('[role=tab]')[ids.indexOf(id)].trigger('click'),
    shown: () => page.get('p').text(),
    selected: () => page.get('[aria-selected=true]').text(),
    awaited: () => page.find('[aria-busy=true]').exists(),
  }
}

it.each([
  { taps: ['乙'], ends: '乙' },
  { taps: ['乙', '丙'], ends: '丙' },
  { taps: ['乙', '甲'], ends: '甲' },
  { taps: ['乙', '甲', '乙'], ends: '乙' },
])('ends with the pupil who was tapped last, whenever the replies come: %o', async (expected) => {
  const { taps, ends } = expected
  const { replies, tap, shown, selected, awaited } = await openPage()
  for (const id of taps) await tap(id)
  // Tapping 乙 and then 甲 again leaves nothing to wait for on the tabs, although a reload is still
  // on its way.
  expect([shown(), awaited()]).toEqual(['甲', ends !== '甲'])
  // Newest first, so that the outdated replies come last and would replace the right pupil if they
  // counted. `slice` copies, so `reverse` leaves `replies` as it is.
  for (const reply of replies.slice(1).reverse()) await reply.arrive()
  expect([shown(), selected(), awaited()]).toEqual([ends, ends, false])
})

it('keeps the pupil who is shown when the next cannot be loaded, and tries again at a tap', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { replies, tap, shown, awaited } = await openPage()
  await tap('乙')
  await tap('乙')
  // The first load and one for 乙: the second tap asks for the pupil who is already awaited and
  // sends nothing.
  expect(replies).toHaveLength(2)
  await replies[1].arrive(true)
  expect([shown(), awaited()]).toEqual(['甲', false])
  // The failed load has cleared the awaited id; otherwise this tap would be taken for a repetition
  // and ignored.
  await tap('乙')
  await replies[2].arrive()
  expect(shown()).toBe('乙')
})
