/*
 * Checks how the requirement form takes over an earlier requirement, be it the last one used or a
 * chosen preset. The props stay as mounted, so the tests read the outcome from the update events.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { PolishEntry, PolishPreset } from '@/api/essays/customPolish'
import { dialogs, type ModalAnswer } from '@/platform/dialogs'
import PresetSheet from './PresetSheet.vue'
import RequirementForm from './RequirementForm.vue'

const entry: PolishEntry = {
  availableTypes: ['Base', 'Polish'],
  lastUsed: { require: '短一点' },
  lastUsedTypes: ['Model', 'Base'],
}

const mountForm = (kept: string) =>
  mount(RequirementForm, {
    props: { answerId: '7', entry, requirement: '简单些', kept, types: ['Polish'] },
  })

const filledIn = (form: ReturnType<typeof mountForm>) => [
  form.emitted('update:requirement')?.at(-1)?.[0],
  form.emitted('update:types')?.at(-1)?.[0],
]

// With `kept` equal to the current text 简单些 the form replaces it at once; with `kept` empty it
// asks first, and a refusal emits nothing.
it.each<{ what: string; kept?: string; answer?: ModalAnswer; now: unknown[] }>([
  { what: 'an earlier one', kept: '简单些', now: ['短一点', ['Model', 'Base']] },
  { what: 'hers, if she agrees', answer: 'confirmed', now: ['短一点', ['Model', 'Base']] },
  { what: 'nothing, if she refuses', answer: 'refused', now: [undefined, undefined] },
])('the last requirement replaces $what', async ({ kept = '', answer, now }) => {
  const form = mountForm(kept)
  await form
    .findAll('button')
    .find((button) => button.text() === '用上次要求')!
    .trigger('click')
  expect(dialogs.modals).toHaveLength(answer ? 1 : 0)
  dialogs.modals[0]?.answer(answer!)
  await flushPromises()
  expect(filledIn(form)).toEqual(now)
})

// The essay has Base and Polish, so Model and Base shrink to Base. When only Model was wanted, no
// types are emitted and the form's choice stands. A preset without a requirement empties the text.
it.each<[Partial<PolishPreset>, unknown[]]>([
  [{ require: '短一点', polishTypes: ['Model', 'Base'] }, ['短一点', ['Base']]],
  [{ require: '短一点', polishTypes: ['Model'] }, ['短一点', undefined]],
  [{ polishTypes: null }, ['', undefined]],
])('fills in the preset %j as %j', (preset, expected) => {
  const form = mountForm('简单些')
  form.getComponent(PresetSheet).vm.$emit('choose', { id: '1', name: '常用', ...preset })
  expect(filledIn(form)).toEqual(expected)
})
