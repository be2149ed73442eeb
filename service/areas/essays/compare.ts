import type { DiffItem } from '@/api/essays/essayResult'

const segmenter = new Intl.Segmenter('zh', { granularity: 'word' })

/** A word-by-word diff of two texts. */
export const compare = (source: string, target: string) =>
  comparePieces(wordsOf(source), wordsOf(target))

const wordsOf = (text: string) => Array.from(segmenter.segment(text), ({ segment }) => segment)

/** A diff of texts that are already split into pieces. */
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
  return mergeShortRuns(runs).map((run) => ({ ...run, type: typeOf(run) }))
}

/** The table of longest common subsequences, from each pair of positions to the end. */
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

/** Merges a single unchanged character between two changes into them, for readability. */
function mergeShortRuns(runs: DiffItem[]): DiffItem[] {
  const joined: DiffItem[] = []
  runs.forEach(({ type, source, target }, index) => {
    const isShortRun =
      source.length === 1 && source !== '\n' && index > 0 && index < runs.length - 1
    add(joined, isShortRun ? 'CHANGE' : (type as 'EQUAL' | 'CHANGE'), source, target)
  })
  return joined
}

function typeOf({ type, source, target }: DiffItem): DiffItem['type'] {
  if (type === 'EQUAL') return type
  if (!source) return 'INSERT'
  return target ? 'CHANGE' : 'DELETE'
}
