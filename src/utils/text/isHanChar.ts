/** One Chinese character. Rare ones that take two UTF-16 units don't count. */
export const isHanChar = (text: string) => /^[\u4E00-\u9FFF]$/.test(text)
