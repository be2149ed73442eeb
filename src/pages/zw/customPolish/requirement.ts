import type { PolishEntry, RePolishType } from '@/api/essays/customPolish'

/** The versions that can be re-polished, starting with the one closest to the pupil's text. */
export const polishTypeOptions: Array<{ type: RePolishType; label: string; description: string }> =
  [
    {
      type: 'Base',
      label: '基础矫正',
      description: '以学生原文为主，修正字词、病句和标点，尽量保留原句和篇幅',
    },
    {
      type: 'Polish',
      label: '润色提升',
      description: '保留原意和主要结构，适度改善表达、衔接和细节',
    },
    {
      type: 'Model',
      label: '习作升格',
      description: '更明显地优化结构和表达，但仍符合年级水平',
    },
  ]

export const polishTypeLabel = (type: RePolishType): string =>
  polishTypeOptions.find((option) => option.type === type)?.label ?? type

export const requireChips = [
  '生僻字少一点',
  '改动少一点',
  '扩写少一点',
  '篇幅短一点',
  '用词更口语一些',
]

/** Appends a suggested phrase to the requirement. */
export const addPhrase = (require: string, phrase: string) =>
  require ? `${require.replace(/[；;]\s*$/, '')}；${phrase}` : phrase

/** The wanted versions that the essay has; all of them when `wanted` is empty. */
export function availableOf(wanted: RePolishType[], { availableTypes }: PolishEntry) {
  const available = availableTypes ?? []
  return wanted.length ? wanted.filter((type) => available.includes(type)) : available
}

/** The validation message for a request; undefined when it can be sent. */
export function requestError(types: RePolishType[], require: string, { archived }: PolishEntry) {
  if (archived) return '180天前的作文仅可导出，无法修改'
  if (!types.length) return '请至少选择一篇需要修改的润色稿'
  if (!require.trim()) return '请填写修改要求'
}
