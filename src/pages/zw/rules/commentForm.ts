import type { CommentField, CommentItem, CommentV2 } from '@/api/essays/essayResult'

/** The title and placeholder of the editor for each part of the detailed comment. */
export const commentEditors: Record<CommentField, { title: string; placeholder: string }> = {
  rewriteTitle: { title: '吸睛改写', placeholder: '请输入新的标题' },
  correctError: { title: '纠正', placeholder: '请输入原文问题' },
  analysis: { title: '分析', placeholder: '请输入分析内容' },
  highlight: { title: '文章亮点', placeholder: '请输入文章亮点' },
  advice: { title: '建议', placeholder: '请输入建议' },
  question: { title: '提问', placeholder: '请输入提问' },
}

export const removalPrompt = '确定要删除当前标题吗？删除后无法恢复'

/** The form for one part: either a text or a list. */
export interface CommentForm {
  text: string
  items: Array<{ title: string; content: string }>
  /** The proposed titles, which the service stores as the lines of the first item. */
  captions: string[]
}

export function toCommentForm(field: CommentField, comment: CommentV2): CommentForm {
  const value = comment[field]
  const items = (Array.isArray(value) ? value : []).map((item) => ({
    ...item,
    title: item.title ?? '',
    content: item.content ?? '',
  }))
  return {
    text: typeof value === 'string' ? value : '',
    items,
    captions: field === 'rewriteTitle' && items.length ? splitCaptions(items[0].content) : [],
  }
}

export function fromCommentForm(field: CommentField, form: CommentForm): string | CommentItem[] {
  const { text, items, captions } = form
  if (isText(field)) return text
  if (field === 'correctError') return items.map(({ title, content }) => ({ title, content }))
  if (field !== 'rewriteTitle' || !items.length) return items
  return [{ ...items[0], content: joinCaptions(captions) }, ...items.slice(1)]
}

/** The validation message for a part; undefined when it can be saved. */
export const commentError = (field: CommentField, { text }: CommentForm) =>
  isText(field) && !text ? `${commentEditors[field].title}的内容不能为空` : undefined

const isText = (field: CommentField) =>
  field === 'highlight' || field === 'advice' || field === 'question'

/** The service may mark each title with a hyphen. */
const splitCaptions = (content: string) =>
  content.split('\n').map((line) => line.trim().replace(/^-/, ''))

export function joinCaptions(captions: string[]): string {
  if (captions.length === 1) return `${captions[0]}\n`
  const last = captions.length - 1
  return captions.map((text, index) => (text && index < last ? `${text}\n` : text)).join('')
}
