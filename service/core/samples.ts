import { day } from './clock'
import type { Context } from './service'
import { defineValue } from './state'

export interface Sample<Records = unknown> {
  /** The sample's records, by name. They are added to the service when first asked for. */
  (context: Context): Records
  /** Adds them once more, with new ids. */
  addCopy(context: Context): Records
}

/**
 * Declares sample data. `add` stores the records and returns those that others may need, by name. A
 * sample that builds on another one calls it, so the order of loading never matters.
 */
export function defineSample<Records>(add: (context: Context) => Records): Sample<Records> {
  const cache = defineValue((): { records?: Records } => ({}))
  const sample = (context: Context) => {
    const cached = cache(context.state)
    if (!('records' in cached)) cached.records = add(context)
    return cached.records as Records
  }
  return Object.assign(sample, { addCopy: add })
}

/** The same service with its clock set back, for records that were made earlier. */
export const earlier = ({ state, clock }: Context, milliseconds: number): Context => ({
  state,
  clock: { ...clock, now: () => clock.now() - milliseconds },
})

export const daysAgo = (context: Context, days: number) => earlier(context, days * day)

/** A long history for measurements: copies of the samples every two weeks, for over a year. */
export const everyTwoWeeks = (...samples: Sample[]) =>
  defineSample((context) => {
    for (let round = 1; round <= 28; round += 1) {
      const { state, clock } = daysAgo(context, round * 14)
      // Jobs that were started back then have finished by now.
      const past: Context = { state, clock: { ...clock, after: (_, job) => void job() } }
      for (const sample of samples) sample.addCopy(past)
    }
  })

/** Samples by the name of the seed that they are part of. */
export type Seeds = Record<string, Sample[]>

/** Seeds build on each other: "default" includes "empty", and any other includes "default". */
export function loadSeed(context: Context, name: string, sources: Seeds[]) {
  const known = new Set(['default', 'empty', ...sources.flatMap(Object.keys)])
  if (!known.has(name)) throw new Error(`No seed "${name}"; there are: ${[...known].join(', ')}`)

  for (const layer of name === 'empty' ? [name] : ['empty', 'default', name]) {
    for (const sample of sources.flatMap((seeds) => seeds[layer] ?? [])) sample(context)
  }
}
