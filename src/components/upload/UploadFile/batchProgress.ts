/** The overall percentage while file `index` of `count` is at `percent`. */
export function batchProgress(index: number, count: number, percent: number): number {
  if (count === 1) return percent
  return Math.min(99, Math.floor(((index + percent / 100) / count) * 100))
}
