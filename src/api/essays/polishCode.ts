/** The `type` of a polished version in the calls that copy, save or export it in bulk. */
export const PolishCode = { improved: 3, basic: 4, upgraded: 5 } as const

export type PolishCode = (typeof PolishCode)[keyof typeof PolishCode]

/** The `type` of a polished version in the Word export with translations. */
export const TranslatedPolishCode = { improved: 0, basic: 1, upgraded: 2 } as const

export type TranslatedPolishCode = (typeof TranslatedPolishCode)[keyof typeof TranslatedPolishCode]
