/** The tabs of the writing guidance. */
export const guideTabs = [
  { key: 'sampleEssay', name: '参考范文' },
  { key: 'opening', name: '好开头' },
  { key: 'ending', name: '好结尾' },
  { key: 'headline', name: '好选材' },
  { key: 'word', name: '好词语' },
] as const
