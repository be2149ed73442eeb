/** The `type` of a polished version in the calls that copy, save or export it in bulk. */
export const PolishCode = { improved: 3, basic: 4, upgraded: 5 } as const

export type PolishCode = (typeof PolishCode)[keyof typeof PolishCode]
