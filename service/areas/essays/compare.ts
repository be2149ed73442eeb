import type { DiffItem } from '@/api/essays/essayResult'

const segmenter = new Intl.Segmenter('zh', { granularity: 'word' })

/** What changed from one text to the other, word by word. */
export const compare = (source: string, target: string) =>
  comparePieces(wordsOf(source), wordsOf(target))

const wordsOf = (text: string) => Array.from(segmenter.segment(text), ({ segment }) => segment)

/** The same for texts that were cut up in some other way. */
export function comparePieces(before: string[], after: string[]): DiffItem[] {
  const common = countCommon(before, after)
  const runs: DiffItem[] = []
  let [i, j] = [0, 0]
  while (i < before.length || j < after.length) {
    if (i < before.length && before[i] === after[j]) {
      add(runs, 'EQUAL', before[i++], after[j++])
    } else if (j === after.length || (i < before.length && common(i + 1, j) >= common(i, j + 1))) {
      add(runs, 'CHANGE', before[i++], '')
    } else {
      add(runs, 'CHANGE', '', after[j++])
    }
  }
  return joinSplinters(runs).map((run) => ({ ...run, type: typeOf(run) }))
}

/** How many words two texts have in common, in order, from a place in each of them to the end. */
function countCommon(before: string[], after: string[]) {
  // Numbers compare much faster than words, and a long essay needs millions of comparisons.
  const numbers = new Map<string, number>()
  const numberOf = (word: string) => {
    if (!numbers.has(word)) numbers.set(word, numbers.size)
    return numbers.get(word)!
  }
  const [a, b] = [before, after].map((words) => Int32Array.from(words, numberOf))
  const width = b.length + 1
  const counts = new Uint16Array((a.length + 1) * width)
  for (let i = a.length - 1; i >= 0; i -= 1) {
    for (let j = b.length - 1; j >= 0; j -= 1) {
      const place = i * width + j
      counts[place] =
        a[i] === b[j]
          ? counts[place + width + 1] + 1
          : Math.max(counts[place + width], counts[place + 1])
    }
  }
  return (i: number, j: number) => counts[i * width + j]
}

function add(runs: DiffItem[], type: 'EQUAL' | 'CHANGE', source: string, target: string) {
  const last = runs.at(-1)
  if (last?.type !== type) return void runs.push({ type, source, target })
  last.source += source
  last.target += target
}

/** A lone character or blank that stayed between two changes only makes them harder to read. */
function joinSplinters(runs: DiffItem[]): DiffItem[] {
  const joined: DiffItem[] = []
  runs.forEach(({ type, source, target }, index) => {
    const isSplinter =
      source.length === 1 && source !== '\n' && index > 0 && index < runs.length - 1
    add(joined, isSplinter ? 'CHANGE' : (type as 'EQUAL' | 'CHANGE'), source, target)
  })
  return joined
}

function typeOf({ type, source, target }: DiffItem): DiffItem['type'] {
  if (type === 'EQUAL') return type
  if (!source) return 'INSERT'
  return target ? 'CHANGE' : 'DELETE'
}
