import {
  getQuickComments,
  saveQuickComments,
  type QuickCommentItem,
} from '@/api/smartGrading/teacherComments'
import { toShownFiles, type ShownFile } from '@/components/attachments/attachFiles'
import { generateLocalId } from '@/utils/lists/localId'
import { toCommentFiles } from './commentForm'

/** A ready-made comment. */
export interface QuickComment {
  /** Only for the screen. */
  id: string
  text: string
  files: ShownFile[]
}

export const newQuickComment = (): QuickComment => ({ id: generateLocalId(), text: '', files: [] })

/** The teacher's ready-made comments, which are loaded once. */
export function createQuickComments() {
  let comments: QuickComment[] | undefined
  const read = async () => toQuickComments(await getQuickComments())
  return {
    load: async () => (comments ??= await read()),
    /** As they are now: she may have added some on another device. */
    read,
    /** Replaces them all. */
    async save(edited: QuickComment[]) {
      const items = toQuickCommentItems(edited)
      await saveQuickComments(items)
      return (comments = toQuickComments(items))
    },
  }
}

export type QuickComments = ReturnType<typeof createQuickComments>

const isFilled = ({ text, files }: Pick<QuickComment, 'text' | 'files'>) =>
  Boolean(text || files.length)

/** In the teacher's order, without the empty ones. */
export const toQuickComments = (items: QuickCommentItem[]): QuickComment[] =>
  items
    .map(({ content, sort }, position) => ({ content, place: Number(sort ?? position) }))
    .sort((one, other) => one.place - other.place)
    .map(({ content }) => ({
      ...newQuickComment(),
      text: (content?.content ?? '').trim(),
      files: toShownFiles(content?.attachFiles, '快捷评语附件'),
    }))
    .filter(isFilled)

/** What is saved of them: not those that are empty. */
export const toQuickCommentItems = (comments: QuickComment[]): QuickCommentItem[] =>
  comments.flatMap(({ text, files }, sort) => {
    const content = { content: text.trim(), attachFiles: toCommentFiles(files) }
    return isFilled({ text: content.content, files }) ? [{ content, sort }] : []
  })
