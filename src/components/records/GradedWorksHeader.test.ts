/*
 * Mounts the header with hand-made works and checks which names it shows: the neighbours' if the
 * shown work is among them, otherwise the work's own.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { computed, ref, shallowRef } from 'vue'
import GradedWorksHeader from './GradedWorksHeader.vue'

const pupil = (id: string, name: string) => ({ id, name, status: 'Corrected' })

it.each([
  { others: [pupil('1', '何浩宇')], shown: '何浩宇' },
  // The shown one is being graded again.
  { others: [pupil('2', '唐欣怡')], shown: '小何' },
  { others: [], shown: '小何' },
  { others: [pupil('1', '何浩宇'), pupil('2', '唐欣怡')], shown: '何浩宇唐欣怡' },
])('names whose work it is: $shown', ({ others, shown }) => {
  // Without work 1 among the others, activeIndex is -1, as in the second and third cases.
  const works = {
    work: ref({ id: '1', name: '小何' }),
    neighbours: shallowRef(others),
    activeIndex: computed({ get: () => others.findIndex(({ id }) => id === '1'), set: () => {} }),
    nextIndex: computed(() => undefined),
  }
  const header = mount(GradedWorksHeader, { props: { title: '', works } })
  expect(header.text()).toBe(shown)
})
