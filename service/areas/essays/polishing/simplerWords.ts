/** Simpler replacements for difficult words. */
const simplerWords: Array<[word: string, simpler: string]> = [
  ['忽然', '一下子'],
  ['终于', '总算'],
  ['立刻', '马上'],
  ['仿佛', '好像'],
  ['宛如', '好像'],
  ['倘若', '要是'],
  ['如果', '要是'],
  ['然而', '可是'],
  ['但是', '可是'],
  ['非常', '特别'],
  ['十分', '特别'],
  ['也许', '可能'],
  ['几乎', '差不多'],
  ['悄悄', '轻轻'],
  ['注视着', '看着'],
  ['每逢', '每次'],
  ['一向', '平时'],
  ['未曾', '没有'],
  ['诚然', '当然'],
  ['明白了', '知道了'],
  ['delighted', 'happy'],
  ['delicious', 'good'],
  ['lovely', 'nice'],
  ['However,', 'But'],
  ['Once', 'One day'],
  ['would like to', 'want to'],
  ['a little', 'a bit'],
  ['beautiful', 'pretty'],
]

/**
 * Works through the pairs in list order, each on the result of the one before. Matching is literal
 * and minds capitals, even inside longer words: "However, I" becomes "But I", but "however, I"
 * stays.
 */
export const simplify = (text: string) =>
  simplerWords.reduce((result, [word, simpler]) => result.replaceAll(word, simpler), text)
