/** Why the text cannot take the place of a character; undefined when it can. */
export function characterProblem(text: string): string | undefined {
  if (text.length > 1) return '只能输入一个汉字'
  if (!text) return '请输入汉字'
  return /^[\u4e00-\u9fa5]$/.test(text) ? undefined : '只能输入一个汉字'
}
