/** The colours that a rate or a score is shown in: `--green` and `--green-soft` from the tokens. */
export type Tone = 'green' | 'blue' | 'amber' | 'red'

/** The highest error rate of each tone. */
const errorBands: Array<[upTo: number, tone: Tone]> = [
  [20, 'green'],
  [40, 'blue'],
  [60, 'amber'],
]

/** How often pupils got a word wrong, as a percentage; what is no number counts as 0. */
export const errorTone = (rate: number): Tone =>
  errorBands.find(([upTo]) => rate <= upTo)?.[1] ?? 'red'

/** The lowest pass rate of each tone. */
const passBands: Array<[from: number, tone: Tone]> = [
  [90, 'green'],
  [80, 'blue'],
  [70, 'amber'],
]

export const passTone = (rate: number): Tone =>
  passBands.find(([from]) => rate >= from)?.[1] ?? 'red'

export const levelTones: Partial<Record<string, Tone>> = {
  优秀: 'green',
  良好: 'blue',
  及格: 'amber',
  不及格: 'red',
}

export const toneStyle = (tone?: Tone) =>
  tone && { color: `var(--${tone})`, background: `var(--${tone}-soft)` }
