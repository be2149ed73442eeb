/** Full scores that are picked often. */
export const commonScores = [30, 50, 60, 100]

/** The validation message for a typed full score; undefined when it is valid. */
export function customScoreError(typed: string): string | undefined {
  const score = Number(typed)
  if (!(score >= 5 && score <= 150)) return '请输入5~150之间的数字'
  if (!Number.isInteger(score)) return '分制不能输入小数'
}
