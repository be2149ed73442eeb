/*
 * Supplies the quick comments a teacher starts with. They deliberately vary: sort may be missing,
 * attachFiles may be empty, null or absent, and one text has spaces around it.
 */
import type { QuickCommentItem } from '@/api/smartGrading/teacherComments'
import { definePreferences } from '@service/school/preferences'

/** Some have no place of their own in the order. */
const defaults: QuickCommentItem[] = [
  { content: { content: '书写工整，继续保持！', attachFiles: [] }, sort: 0 },
  { content: { content: ' 完成得很认真，老师为你点赞。 ', attachFiles: null }, sort: 2 },
  { content: { content: '请把错题订正后再交一次。' }, sort: 1 },
  { content: { content: '故事讲得很生动，声音再大一点就更好了。', attachFiles: [] } },
]

export const quickComments = definePreferences({ items: defaults })
