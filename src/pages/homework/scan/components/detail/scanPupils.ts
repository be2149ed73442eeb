import type { ScanSubmitFilter, ScanSubmitInfoItem } from '@/api/scanHomework/scanHomework'
import type { WorkLook } from '@/components/classOverview/workLook'
import type { ScanRuleChoice } from '@/components/scanHomework/scanRules'

/** A pupil, and what the hand-in is registered as. */
export interface ScanPupil {
  id: string
  name: string
  studentNo: string
  status: 'Corrected' | 'UnSubmit'
  itemCode: string
  itemName: string
}

export const toPupil = (item: ScanSubmitInfoItem): ScanPupil => ({
  id: String(item.studentId || item.id || ''),
  name: String(item.studentName || item.name || ''),
  studentNo: String(item.studentNo || item.no || ''),
  status: String(item.submitStatus) === '1' ? 'Corrected' : 'UnSubmit',
  itemCode: String(item.itemCode ?? ''),
  itemName: String(item.itemName ?? ''),
})

export const hasHandedIn = ({ status }: ScanPupil) => status !== 'UnSubmit'

export const lookOf = (pupil: ScanPupil): WorkLook =>
  hasHandedIn(pupil)
    ? { tone: 'done', badge: pupil.itemName || '已交' }
    : { tone: 'missing', badge: '未交' }

/** The trimmed text is part of the name or the number. */
export const matches = ({ name, studentNo }: ScanPupil, text: string) =>
  [name, studentNo].some((value) => value.includes(text.trim()))

export interface ScanFilter {
  key: string
  label: string
  /** As the service counts them, if it does. */
  count?: number
}

export const toFilters = (offered: ScanSubmitFilter[]): ScanFilter[] =>
  offered.flatMap(({ key, label, count }) =>
    key ? [{ key, label: label || key, count: Number.isFinite(count) ? count! : undefined }] : [],
  )

/** For a service that offers none. */
export const ownFilters: ScanFilter[] = [
  { key: 'all', label: '全部' },
  { key: 'submitted', label: '已上传' },
  { key: 'notSubmitted', label: '待上传' },
]

export function passes(pupil: ScanPupil, filterKey: string): boolean {
  if (filterKey === 'submitted') return hasHandedIn(pupil)
  return filterKey !== 'notSubmitted' || !hasHandedIn(pupil)
}

/** A pupil as the page lists them. */
export interface ListedPupil extends ScanPupil {
  isSelected: boolean
  /** Just registered, and still where the teacher has tapped them, whatever the filter says. */
  isHeld: boolean
}

/** The latest list. Those held stay beside the same pupils as before, and the selected stay selected. */
export function keepInPlace(latest: ScanPupil[], shown: ListedPupil[]): ListedPupil[] {
  const known = new Map(shown.map((pupil) => [pupil.id, pupil]))
  const listed = latest.map((pupil) => {
    const { isSelected = false, isHeld = false } = known.get(pupil.id) ?? {}
    return { ...pupil, isSelected, isHeld }
  })
  const earlier = new Set<string>()
  for (const pupil of shown) {
    if (pupil.isHeld && !listed.some(({ id }) => id === pupil.id)) {
      listed.splice(listed.findLastIndex(({ id }) => earlier.has(id)) + 1, 0, pupil)
    }
    earlier.add(pupil.id)
  }
  return listed
}

/** What a pupil can be set to. */
export type Status = Pick<ScanRuleChoice, 'id' | 'name'>

export const handedIn: Status = { id: '', name: '已交' }
export const missing: Status = { id: '__unsubmit__', name: '未交' }

/** The items of the homework's rule, or else that the homework was handed in; and that it wasn't. */
export const statusesOf = (rule: ScanRuleChoice[]): Status[] => [
  ...(rule.length ? [...rule].sort((a, b) => a.sort - b.sort) : [handedIn]),
  missing,
]

export const statusOf = (pupil: ScanPupil, hasRule: boolean) =>
  !hasHandedIn(pupil) ? missing.id : hasRule ? pupil.itemCode : handedIn.id

export const registeredAs = ({ id, name }: Status) =>
  id === missing.id
    ? { status: 'UnSubmit' as const, itemCode: '', itemName: '' }
    : { status: 'Corrected' as const, itemCode: id, itemName: id && name }

/** Those whom the status changes. */
export function changedBy(status: Status, pupils: ScanPupil[], hasRule: boolean): ScanPupil[] {
  if (status === missing) return pupils.filter(hasHandedIn)
  return pupils.filter((pupil) => !hasHandedIn(pupil) || (hasRule && pupil.itemCode !== status.id))
}
