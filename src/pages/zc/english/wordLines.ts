import { shuffled } from '@/utils/lists/shuffled'

/** Words are typed one a line, so that a line may hold a phrase. */
export const blanksToLines = (text: string) => text.replaceAll(' ', '\n')

export const lineOrders = ['按输入顺序排序', '按首字母排序', '随机排序'] as const

/** The words in one of these orders; `typed` is the text before any of them was applied. */
export function orderLines(text: string, order: number, typed: string): string {
  if (order === 0) return (typed.includes('\n') ? typed : blanksToLines(typed)).trim()
  const lines = text.split('\n')
  return (order === 1 ? lines.sort() : shuffled(lines)).join('\n').trim()
}
