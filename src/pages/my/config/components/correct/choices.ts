/* The choices of the grading preferences, in the order of their lists. */

export const correctLevels = [
  { label: '严格', value: 1 },
  { label: '适中', value: 2 },
  { label: '宽松', value: 3 },
]

/**
 * 详细 is 2 here but 3 among the comment lengths, so the values of the two lists cannot be
 * exchanged.
 */
export const commentDetails = [
  { label: '简洁', value: 1 },
  { label: '详细', value: 2 },
]

/**
 * A stored 0 is shown as the choice with value 2.
 */
export const commentLengths = [
  { label: '简洁（约30-70字）', value: 1 },
  { label: '适中（约80-120字）', value: 2 },
  { label: '详细（约120-150字）', value: 3 },
]

/**
 * The third choice stands for both others together.
 */
export const commentTypes = [
  { label: '段落旁批', value: 1 },
  { label: '按句点评', value: 2 },
  { label: '段落旁批+按句点评', value: 3 },
]

/**
 * A stored 3, which is not in this list, is shown as an empty text.
 */
export const sentenceMarks = [
  { label: '荧光笔', value: 1 },
  { label: '波浪线', value: 2 },
]

export const polishRanges = [
  { label: '简单', value: 1 },
  { label: '适中', value: 2 },
  { label: '大幅', value: 3 },
]

/**
 * Starts at 0, unlike the other lists, so 0 is a real choice and must not be taken for a missing
 * value.
 */
export const polishLimits = [
  { label: '适中', value: 0 },
  { label: '非常严格', value: 1 },
]

/** `width` is that of the sample's picture, in layout units. */
export const commentFonts = [
  { label: '楷体（大楷）', value: 2, sample: 'xcx/my/image/printedText.png', width: 546 },
  { label: '手写体-连笔', value: 1, sample: 'xcx/my/image/CursiveHandwriting.png', width: 455 },
  {
    label: '手写体-楷体',
    value: 3,
    sample: 'xcx/my/image/HandwrittenRegularScript.png',
    width: 559,
  },
] as const

/**
 * `as const` keeps the field names as literal types; as plain strings they could not serve as
 * checked keys.
 */
export const commentParts = [
  { field: 'rewriteTitle', label: '改写标题' },
  { field: 'rewriteOpening', label: '改写开头' },
  { field: 'rewriteEnding', label: '改写结尾' },
  { field: 'correctError', label: '纠正' },
  { field: 'analysis', label: '分析' },
  { field: 'highlight', label: '文章亮点' },
  { field: 'advice', label: '建议' },
  { field: 'question', label: '提问' },
] as const

export const polishedVersions = [
  { field: 'polish', label: '润色提升' },
  { field: 'basePolish', label: '基础矫正' },
  { field: 'modelPolish', label: '习作升格' },
] as const
