import type { CommentField, CommentItem, CommentV2 } from '@/api/essays/essayResult'

/** The parts of a detailed comment, in the order in which they are read. */
export const commentBlocks: Array<{ field: CommentField; name: string }> = [
  { field: 'rewriteTitle', name: '吸睛改写' },
  { field: 'correctError', name: '纠正' },
  { field: 'analysis', name: '多维分析' },
  { field: 'highlight', name: '文章亮点' },
  { field: 'advice', name: '建议' },
  { field: 'question', name: '提问' },
]

/** One part as text, for the clipboard. */
export function blockText(field: CommentField, comment: CommentV2): string {
  const value = comment[field]
  if (Array.isArray(value)) return value.map(field === 'correctError' ? asError : asItem).join('\n')
  const { name } = commentBlocks.find((block) => block.field === field)!
  return `【${name}】\n${value}`
}

const asItem = ({ title, content }: CommentItem) => `【${title ?? ''}】\n${content ?? ''}`
const asError = ({ title, content }: CommentItem) =>
  `【原文问题】\n${title ?? ''}\n【改正建议】\n${content ?? ''}\n`

/** The proposed titles, one a line, which the service may mark with a hyphen. */
export const proposedTitles = (content?: string | null) =>
  (content ?? '')
    .split('\n')
    .map((line) => line.trim().replace(/^-\s*/, ''))
    .filter(Boolean)

/** Splits a list of recommended 《works》; empty for a text without such titles. */
export const recommendedWorks = (content?: string | null) =>
  content?.includes('《')
    ? (content.match(/[^》]*》|[^》]+$/g) ?? []).map((work) => work.trim()).filter(Boolean)
    : []
