/*
 * Mounts the editor on the default standards over a stubbed service and saves twice, first with
 * rates that contradict each other, then with valid ones.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defaultStandards, fourRateRule } from '@/pages/private-score/rules/rateStandards'
import { shownToast, stubService } from '@/testSupport'
import StandardsEditor from './StandardsEditor.vue'

it('saves the standards whole, unless they contradict each other', async () => {
  const calls = stubService(() => ({ code: 200, data: true }))
  const props = { sheetId: '1', subjectId: '2', saved: defaultStandards() }
  const editor = mount(StandardsEditor, { props })
  await flushPromises()
  const set = (rate: string, value: number) =>
    editor.get(`[aria-label=${rate}]`).setValue(String(value))
  const save = async () => {
    // The save button is found as the last one, so a button placed after it would break both
    // saves.
    await editor.findAll('.van-button').at(-1)!.trigger('click')
    await flushPromises()
  }

  await set('良好率', 90)
  await save()
  expect(shownToast()).toContain('必须满足 优秀率 > 良好率 > 及格率')
  expect(calls).toEqual([])

  await set('良好率', 86)
  await save()
  // The whole rule is posted, with the untouched defaults around the new 86.
  const rule = fourRateRule({ ...defaultStandards(), good: 86 })
  expect(calls.map(({ method, body }) => [method, body])).toEqual([['POST', rule]])
  expect(editor.emitted('changed')).toHaveLength(1)
})
