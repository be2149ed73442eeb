/** The recordings that scores are spoken with; the last one is for a card that was not taken in. */
export const clips = [
  ...(['0', '1', '2', '3', '4', '5', '6', '7', '8', '9'] as const),
  ...(['shi', 'bai', 'dian', 'fen', 'weishibie'] as const),
]
export type Clip = (typeof clips)[number]

const highest = 999.9

/** 105.5 is 1, bai, 0, 5, dian, 5, fen. */
export function scoreToSpeechClips(score: number): Clip[] {
  const tenths = Math.round(Math.min(Math.max(Number(score) || 0, 0), highest) * 10)
  const digits = String(tenths).padStart(4, '0').split('') as Clip[]
  const [hundreds, tens, ones, tenth] = digits
  const spoken: Clip[] = []
  if (hundreds !== '0') spoken.push(hundreds, 'bai')
  if (tens !== '0') spoken.push(...(tenths < 200 ? [] : [tens]), 'shi')
  else if (hundreds !== '0' && ones !== '0') spoken.push('0')
  if (ones !== '0' || tenths < 10) spoken.push(ones)
  if (tenth !== '0') spoken.push('dian', tenth)
  return [...spoken, 'fen']
}
