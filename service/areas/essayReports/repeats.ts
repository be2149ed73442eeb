import type { DupRange } from '@/api/homework/duplicates'

/**
 * Finds the passages that essays have in common. Two texts share a passage when so many letters in a
 * row are the same; spaces and punctuation don't count.
 */
const passageLength = 8

export interface Passages {
  text: string
  /** Each run of `passageLength` letters, with where it begins and ends in the text. */
  runs: Array<{ letters: string; start: number; end: number }>
}

export function passagesOf(text: string): Passages {
  const letters = [...text.matchAll(/[\p{L}\p{N}]/gu)].map(({ 0: letter, index }) => ({
    letter: letter.toLowerCase(),
    start: index,
    end: index + letter.length,
  }))
  const runs = letters.slice(passageLength - 1).map(({ end }, index) => ({
    letters: letters
      .slice(index, index + passageLength)
      .map(({ letter }) => letter)
      .join(''),
    start: letters[index].start,
    end,
  }))
  return { text, runs }
}

export const runsOf = ({ runs }: Passages) => new Set(runs.map(({ letters }) => letters))

/** What most of the class has written: not copied from each other, but from the same source. */
export function commonRuns(all: Passages[]): Set<string> {
  const counts = new Map<string, number>()
  for (const passages of all) {
    for (const run of runsOf(passages)) counts.set(run, (counts.get(run) ?? 0) + 1)
  }
  const enough = Math.max(3, Math.floor(all.length / 2) + 1)
  return new Set([...counts].filter(([, count]) => count >= enough).map(([run]) => run))
}

export interface Repeats {
  ranges: DupRange[]
  /** Characters that are also in the other text, and all but the common ones. */
  repeated: number
  counted: number
}

/** Marks what a text shares with another one, and what it shares with the whole class. */
export function findRepeats(
  { text, runs }: Passages,
  other: Set<string>,
  common: Set<string>,
): Repeats {
  const marks = Array.from<DupRange['type'] | undefined>({ length: text.length })
  for (const { letters, start, end } of runs) {
    if (other.has(letters)) marks.fill('DUP', start, end)
  }
  for (const { letters, start, end } of runs) {
    if (common.has(letters)) marks.fill('COMMON', start, end)
  }
  const ranges: DupRange[] = []
  marks.forEach((type, place) => {
    const last = ranges.at(-1)
    if (last && last.type === type && last.end === place) last.end += 1
    else if (type) ranges.push({ start: place, end: place + 1, type })
  })
  const count = (type: DupRange['type']) => marks.filter((mark) => mark === type).length
  return { ranges, repeated: count('DUP'), counted: text.length - count('COMMON') }
}
