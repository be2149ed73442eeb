import type { ExportConfig } from '@/api/preferences/exportConfigs'
import { latestFirst } from '@service/core/paging'
import type { State } from '@service/core/state'
import { classes, labelOfClass, pupils } from '@service/school/classes'
import type { Work } from './works'

/** How a teacher wants a batch of works arranged in an export. */
export interface Arrangement<Item> {
  config: ExportConfig
  /** What the work is about; its file is named after it. */
  topicOf(work: Item): string | null | undefined
}

/** Numbers by their value, names by their pinyin. */
const collator = new Intl.Collator('zh-CN', { numeric: true })

export function inPreferredOrder<Item extends Work>(
  state: State,
  works: Item[],
  { exportSortType }: ExportConfig,
): Item[] {
  const asUploaded = works.toSorted((a, b) => latestFirst(b, a))
  if (exportSortType === 2) return asUploaded.sort((a, b) => collator.compare(a.name, b.name))
  if (exportSortType !== 1) return asUploaded
  const numberOf = ({ pupilId }: Work) => pupils(state).get(pupilId)?.studentNo ?? ''
  // Pupils without a number come last.
  return asUploaded.sort(
    (a, b) =>
      Number(!numberOf(a)) - Number(!numberOf(b)) || collator.compare(numberOf(a), numberOf(b)),
  )
}

/** 01_王小明_《想对您说》. A work of no class has neither a number nor a class. */
export function fileNameOf<Item extends Work>(
  state: State,
  work: Item,
  { config, topicOf }: Arrangement<Item>,
): string {
  const pupil = pupils(state).get(work.pupilId)
  const schoolClass = classes(state).get(pupil?.classId)
  const first = ['', pupil?.studentNo, schoolClass && labelOfClass(schoolClass)][
    config.exportNameStyle ?? 0
  ]
  const topic = topicOf(work)
  return [first, work.name || '未备注姓名', topic && `《${topic}》`].filter(Boolean).join('_')
}
