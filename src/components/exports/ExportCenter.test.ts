/*
 * Mounts the export popup with two labelled sections and follows one choice from the tap to the
 * emitted event and the closing of the popup.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ExportCenter, { type ExportOptionSection } from './ExportCenter.vue'

const option = (name: string) => ({ name, icon: '', bgColor: '', handle: () => {} })
const optionsConfig: ExportOptionSection[] = [
  { label: '批改报告', items: { word: option('Word'), pdf: option('PDF') } },
  { label: '数据', items: { scores: option('成绩表'), mistakes: option('错题') } },
]

it('tells the page which export was chosen, then closes', async () => {
  const exports = mount(ExportCenter, { props: { optionsConfig } })
  exports.vm.open()
  await exports.vm.$nextTick()
  expect(exports.findAll('.option').map((row) => row.text())).toEqual([
    'Word',
    'PDF',
    '成绩表',
    '错题',
  ])
  // The rows count on through both sections, so index 3 is `mistakes`, the last one, and its key
  // is what the page hears.
  await exports.findAll('.option')[3].trigger('click')
  expect(exports.emitted('select')).toEqual([['mistakes', 1]])
  expect(exports.getComponent({ name: 'van-popup' }).props('show')).toBe(false)
})
