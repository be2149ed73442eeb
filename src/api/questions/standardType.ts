/** What essays are graded against. */
export const StandardType = {
  /** Only a grade and a full score. */
  general: 0,
  /** A question from a textbook. */
  officialQuestion: 1,
  /** A question that the teacher wrote. */
  ownQuestion: 2,
} as const

export type StandardType = (typeof StandardType)[keyof typeof StandardType]
