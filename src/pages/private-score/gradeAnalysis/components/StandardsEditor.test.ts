import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { AnalysisRule } from '@/api/scores/analysis'
import {
  defaultStandards,
  fourRateRule,
  type RateStandards,
} from '@/pages/private-score/rules/rateStandards'
import { shownToast, stubService } from '@/testSupport'
import StandardsEditor from './StandardsEditor.vue'

it('keeps what a colleague has set, unless the two contradict each other', async () => {
  let stored = fourRateRule(defaultStandards())
  stubService(({ method, body }) => {
    if (method === 'GET') return { code: 200, data: { subject: '语文', analysisRule: stored } }
    stored = body as AnalysisRule
    return { code: 200, data: true }
  })
  const props = { sheetId: '1', subjectId: '2', saved: defaultStandards() }
  const editor = mount(StandardsEditor, { props })
  await flushPromises()
  const set = (rate: string, value: number) =>
    editor.get(`[aria-label=${rate}]`).setValue(String(value))
  const save = async () => {
    await editor.findAll('.van-button').at(-1)!.trigger('click')
    await flushPromises()
  }
  const colleague = (changed: Partial<RateStandards>) =>
    (stored = fourRateRule({ ...defaultStandards(), ...changed }))

  const theirs = colleague({ good: 86 })
  await set('优秀率', 85)
  await save()
  expect(shownToast()).toContain('必须满足 优秀率 > 良好率 > 及格率')
  expect([stored, editor.emitted('changed')]).toEqual([theirs, undefined])

  // She sees the colleague's rate now, and changes her own.
  await set('优秀率', 95)
  colleague({ fullScore: 120, good: 86 })
  await save()
  expect(stored).toEqual(fourRateRule({ fullScore: 120, excellent: 95, good: 86, pass: 60 }))
  expect(editor.emitted('changed')).toHaveLength(1)
})
