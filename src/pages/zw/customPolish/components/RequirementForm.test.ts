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

const mountForm = () =>
  mount(RequirementForm, {
    props: { answerId: '7', entry, requirement: '简单些', types: ['Polish'] },
  })

const filledIn = (form: ReturnType<typeof mountForm>) => [
  form.emitted('update:requirement')?.at(-1)?.[0],
  form.emitted('update:types')?.at(-1)?.[0],
]

it('takes over the last requirement with its versions as they were', async () => {
  const form = mountForm()
  await form
    .findAll('button')
    .find((button) => button.text() === '用上次要求')!
    .trigger('click')
  expect(filledIn(form)).toEqual(['短一点', ['Model', 'Base']])
})

it.each<[Partial<PolishPreset>, unknown[]]>([
  [{ require: '短一点', polishTypes: ['Model', 'Base'] }, ['短一点', ['Base']]],
  [{ require: '短一点', polishTypes: ['Model'] }, ['短一点', undefined]],
  [{ polishTypes: null }, ['', undefined]],
])('fills in the preset %j as %j', (preset, expected) => {
  const form = mountForm()
  form.getComponent(PresetSheet).vm.$emit('choose', { id: '1', name: '常用', ...preset })
  expect(filledIn(form)).toEqual(expected)
})
