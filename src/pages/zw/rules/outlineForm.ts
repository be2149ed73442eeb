import type { WritingIdea } from '@/api/essays/essayResult'

export const maxSections = 8
export const maxPoints = 5

export interface OutlineSection {
  title: string
  points: string[]
  suggestion: string
}

export interface OutlineForm {
  center: string
  sections: OutlineSection[]
}

/** A new section starts with one empty point. */
export const emptySection = (): OutlineSection => ({ title: '', points: [''], suggestion: '' })

export const toOutlineForm = ({ center, sections }: WritingIdea): OutlineForm => ({
  center,
  sections: (sections ?? []).map(({ title, points = [''], suggestion }) => ({
    title: title ?? '',
    points: points ?? [],
    suggestion: suggestion ?? '',
  })),
})

export const fromOutlineForm = ({ center, sections }: OutlineForm) => ({
  center: center.trim(),
  sections: sections.map(({ title, points, suggestion }) => ({
    title: title.trim(),
    points: points.map((point) => point.trim()).filter(Boolean),
    suggestion: suggestion.trim(),
  })),
})

/** The maximum length of each text, limited by the space in the outline's picture. */
export const outlineTextLimit = (zwType?: string) =>
  zwType === 'English' ? { length: 100, unit: '个字符' } : { length: 40, unit: '字' }

/** The validation message for an outline; undefined when it can be saved. */
export function outlineError({ center, sections }: OutlineForm, zwType?: string) {
  const { length, unit } = outlineTextLimit(zwType)
  const isTooLong = (text: string) => text.trim().length > length
  const limit = `不能超过${length}${unit}`

  if (!center.trim()) return '请输入文章中心'
  if (isTooLong(center)) return `文章中心${limit}`
  if (!sections.length) return '至少保留一个部分'
  if (sections.length > maxSections) return `最多${maxSections}个部分`
  for (const [index, { title, points, suggestion }] of sections.entries()) {
    const section = `第${index + 1}部分`
    if (!title.trim()) return `请输入${section}的标题`
    if (isTooLong(title)) return `${section}的标题${limit}`
    if (points.length > maxPoints) return `${section}最多${maxPoints}条要点`
    if (points.some(isTooLong)) return `${section}的要点${limit}`
    if (isTooLong(suggestion)) return `${section}的建议${limit}`
  }
}

/** Moves a section by one place; nothing happens at either end. */
export function moveSection(sections: OutlineSection[], index: number, by: -1 | 1) {
  const other = index + by
  if (!sections[other]) return
  ;[sections[index], sections[other]] = [sections[other], sections[index]]
}
