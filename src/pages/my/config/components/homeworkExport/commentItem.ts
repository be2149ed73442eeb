/*
 * Keeps a pupil's comment consistent between its three part switches and its entry in the export
 * list. The parts decide: both switching functions write them first and then derive the entry. All
 * changes are made in the given configuration.
 */
import type { ExportItem, HomeworkExportConfig } from '@/api/preferences/exportConfigs'

/** What a pupil's comment consists of. */
const commentParts = [
  { field: 'commentContent', name: '总评' },
  { field: 'commentWeaknesses', name: '薄弱点分析' },
  { field: 'commentSuggestion', name: '改进建议' },
] as const

/**
 * A part that the configuration lacks counts as off.
 */
export const commentPartsOf = (config: HomeworkExportConfig) =>
  commentParts.map((part) => ({ ...part, enable: Boolean(config[part.field]) }))

type CommentPart = (typeof commentParts)[number]['field']

const commentNames = ['comment', '评语', '导出评语']

/** The service names the comment in different ways. */
export const isCommentItem = ({ field, name }: ExportItem) =>
  commentNames.includes(field) || commentNames.includes(name)

export function switchItem(config: HomeworkExportConfig, item: ExportItem, isOn: boolean) {
  if (!isCommentItem(item)) return (item.enable = isOn)
  for (const { field } of commentParts) config[field] = isOn
  alignCommentItem(config)
}

export function switchCommentPart(config: HomeworkExportConfig, part: CommentPart, isOn: boolean) {
  config[part] = isOn
  alignCommentItem(config)
}

/** The comment is exported while any of its parts is. */
export function alignCommentItem(config: HomeworkExportConfig): HomeworkExportConfig {
  // With 总评 off and 改进建议 on the entry stays on; it goes off with the last part.
  const isOn = commentParts.some(({ field }) => config[field])
  for (const item of config.exportItemList.filter(isCommentItem)) item.enable = isOn
  return config
}
