import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import ExportCenter, { type ExportOptionSection } from './ExportCenter.vue'

const handle = vi.fn()
const option = (name: string) => ({ name, icon: '', bgColor: '', handle: () => handle(name) })
const optionsConfig: ExportOptionSection[] = [
  { label: '批改报告', items: { word: option('Word'), pdf: option('PDF') } },
  { label: '数据', items: { scores: option('成绩表'), mistakes: option('错题') } },
]

it('starts the chosen export, and closes', async () => {
  const exports = mount(ExportCenter, { props: { optionsConfig } })
  exports.vm.open()
  await exports.vm.$nextTick()
  expect(exports.findAll('.option').map((row) => row.text())).toEqual([
    'Word',
    'PDF',
    '成绩表',
    '错题',
  ])
  await exports.findAll('.option')[3].trigger('click')
  expect(handle.mock.calls).toEqual([['错题']])
  expect(exports.getComponent({ name: 'van-popup' }).props('show')).toBe(false)
})
