/*
 * How the figures of a class's report are read and shown. The service sends numbers, texts and null.
 * Null is a value of 0 to a rate, and no value to a count; a field that was left out is neither.
 */

/** NaN for what is missing or no number. Null and blank text are 0. */
export const toNumber = (value: unknown): number =>
  typeof value === 'object' && value !== null ? NaN : Number(value)

/** Null if none of the values is there and a number. */
export const firstNumber = (...values: unknown[]): number | null =>
  values
    .filter((value) => value !== null && value !== '')
    .map(toNumber)
    .find(Number.isFinite) ?? null

/** Leaves out what isn't a number; null without any. */
export function average(values: unknown[]): number | null {
  const numbers = values.map(toNumber).filter(Number.isFinite)
  return numbers.length ? numbers.reduce((sum, number) => sum + number, 0) / numbers.length : null
}

export const formatCount = (value: unknown): string => String(value ?? '') || '--'

/** To one decimal, or to more, without zeros at the end. 4.35 is 4.4, though stored as 4.3499…. */
export function rounded(value: number, decimals = 1): number {
  const scale = 10 ** decimals
  return Math.round(Number((value * scale).toPrecision(12))) / scale
}

/** A fraction as a percentage. */
export const formatPercent = (rate: unknown): string =>
  Number.isFinite(toNumber(rate)) ? `${rounded(barWidth(rate))}%` : '--'

/** The part of a bar that a fraction fills, from 0 to 100. */
export const barWidth = (rate: unknown): number =>
  Math.min(100, Math.max(0, toNumber(rate) * 100 || 0))

/** "[60%, 80%)"; empty when a bound is missing. The best tier includes its upper bound. */
export function formatRateRange(tier: { minRate?: unknown; maxRate?: unknown }): string {
  const [min, max] = [firstNumber(tier.minRate), firstNumber(tier.maxRate)]
  if (min === null || max === null) return ''
  return `[${rounded(min * 100)}%, ${rounded(max * 100)}%${max >= 1 ? ']' : ')'}`
}
