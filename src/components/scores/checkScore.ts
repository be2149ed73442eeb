import { toast } from '@/platform/dialogs'

/**
 * Also tells the teacher. The full score is that of the grading: one that she has changed since then
 * needs another. Without a full score there is no limit.
 */
export function isAboveFullScore(typed: string | number, fullScore?: number | null): boolean {
  const isAbove = Number(typed) > (fullScore ?? Infinity)
  if (isAbove) toast(`修改的分数不能大于总分${fullScore}分，改过的总分重批后才生效`)
  return isAbove
}

/** The typed score without its further decimals; tells the teacher when there were any. */
export function withOneDecimal(typed: string | number): string {
  const text = String(typed)
  const [allowed] = text.match(/^[^.]*\.\d/) ?? [text]
  if (allowed !== text) toast('分数最多保留1位小数')
  return allowed
}
