import type { EssayExportConfig, ExportItem } from '@/api/preferences/exportConfigs'

/** The entries of the export that consist of finer ones, which have a list of their own. */
export const itemGroups = [
  {
    name: '详细点评',
    parts: 'detailCommentItemList',
    height: '70%',
    isEntry: ({ name }: ExportItem) => name === '详细点评',
  },
  {
    name: '巩固练习',
    parts: 'practiceItemList',
    height: '40%',
    isEntry: ({ field }: ExportItem) => field === 'practice',
  },
] as const

type ItemGroup = (typeof itemGroups)[number]

export const groupOf = (item: ExportItem) => itemGroups.find(({ name }) => name === item.name)

/** Switches an entry, with everything that it consists of. */
export function switchItem(config: EssayExportConfig, item: ExportItem, isOn: boolean) {
  item.enable = isOn
  const group = groupOf(item)
  for (const part of (group && config[group.parts]) ?? []) part.enable = isOn
}

/** Switches one part of a group. The group's entry is on while any of its parts is. */
export function switchPart(
  config: EssayExportConfig,
  group: ItemGroup,
  part: ExportItem,
  isOn: boolean,
) {
  part.enable = isOn
  alignEntry(config, group)
}

/** For a record that has just been loaded. */
export function alignEntries(config: EssayExportConfig): EssayExportConfig {
  for (const group of itemGroups) alignEntry(config, group)
  return config
}

function alignEntry(config: EssayExportConfig, { parts, isEntry }: ItemGroup) {
  const isOn = Boolean(config[parts]?.some(({ enable }) => enable))
  for (const entry of config.exportItemList.filter(isEntry)) entry.enable = isOn
}
