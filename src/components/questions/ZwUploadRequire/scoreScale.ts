/** Full scores that are picked often. */
export const commonScores = [30, 50, 60, 100]

/** Why a typed full score can't be taken; nothing when it can. */
export function customScoreFault(typed: string): string | undefined {
  const score = Number(typed)
  if (!(score >= 5 && score <= 150)) return '请输入5~150之间的数字'
  if (!Number.isInteger(score)) return '分制不能输入小数'
}
