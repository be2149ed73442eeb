import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { PolishEntry, PolishPreset } from '@/api/essays/customPolish'
import PresetSheet from './PresetSheet.vue'
import RequirementForm from './RequirementForm.vue'

const entry: PolishEntry = {
  availableTypes: ['Base', 'Polish'],
  lastUsed: { require: '短一点' },
  lastUsedTypes: ['Model', 'Base'],
}

const mountForm = (kept = '', requirement = '简单些') =>
  mount(RequirementForm, {
    props: { answerId: '7', entry, requirement, kept, types: ['Polish'] },
  })

const filledIn = (form: ReturnType<typeof mountForm>) => [
  form.emitted('update:requirement')?.at(-1)?.[0],
  form.emitted('update:types')?.at(-1)?.[0],
]

it.each([
  { what: 'replaces an earlier one', kept: '简单些', now: '短一点' },
  { what: 'is added to what she has typed', kept: '', now: '简单些；短一点' },
  { what: 'is not added again', kept: '', typed: '简单些；短一点', now: undefined },
])('the last requirement $what, with its versions as they were', async ({ kept, typed, now }) => {
  const form = mountForm(kept, typed)
  await form
    .findAll('button')
    .find((button) => button.text() === '用上次要求')!
    .trigger('click')
  expect(filledIn(form)).toEqual([now, ['Model', 'Base']])
})

it.each<[Partial<PolishPreset>, unknown[]]>([
  [{ require: '短一点', polishTypes: ['Model', 'Base'] }, ['简单些；短一点', ['Base']]],
  [{ require: '短一点', polishTypes: ['Model'] }, ['简单些；短一点', undefined]],
  [{ polishTypes: null }, [undefined, undefined]],
])('fills in the preset %j as %j', (preset, expected) => {
  const form = mountForm()
  form.getComponent(PresetSheet).vm.$emit('choose', { id: '1', name: '常用', ...preset })
  expect(filledIn(form)).toEqual(expected)
})
