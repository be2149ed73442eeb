import type { Phone } from './phone'

/** What one run measured, by the label of its row. */
export type Figures = Record<string, number>

/** One thing that a teacher waits for, measured on a phone that has never seen the app. */
export interface Section {
  description: string
  /** The sample data of the service. */
  seed?: string
  /** The table shows the median. */
  runs: number
  /** The phone gets a `camera`, whose picture the section chooses. */
  usesCamera?: boolean
  /** Not measured on the slow phone. */
  fullSpeedOnly?: boolean
  /** `run` counts from 0. A figure that takes long may be left out after the first run. */
  measure(phone: Phone, run: number): Promise<Figures>
  targets?: Target[]
}

/**
 * A row worked out from the medians, with the most that the slow phone should show, or this machine
 * in a section that runs only here.
 */
interface Target {
  label: string
  value(figures: Figures): number
  atMost: number
}

export function medians(results: Figures[]): Figures {
  return Object.fromEntries(
    Object.keys(results[0]).map((label) => {
      const values = results.flatMap((result) => result[label] ?? []).sort((a, b) => a - b)
      return [label, values[Math.floor(values.length / 2)]]
    }),
  )
}

export function printFigures({ targets = [] }: Section, here: Figures, slowPhone?: Figures) {
  printRow('', 'this machine', 'slow phone')
  for (const label in here) printRow(label, here[label], slowPhone?.[label] ?? '')
  for (const { label, value, atMost } of targets) {
    const verdict = `at most ${atMost}: ${value(slowPhone ?? here) <= atMost ? 'met' : 'MISSED'}`
    printRow(label, value(here), slowPhone ? value(slowPhone) : '', verdict)
  }
}

function printRow(label: string, here: number | string, slowPhone: number | string, note = '') {
  const cells = [here, slowPhone].map((value) => format(value).padStart(14))
  console.log(`  ${label.padEnd(34)}${cells.join('')}   ${note}`.trimEnd())
}

const format = (value: number | string) =>
  typeof value === 'string' ? value : String(Number(value.toFixed(value < 10 ? 2 : 0)))

/**
 * For a section that opens a page half a second after the list shows, and once more after going
 * back. A tenth of a second more at the first time is not noticed.
 */
export const tapTargets: Target[] = [
  {
    label: '(first tap - 100) / repeated tap',
    value: (ms) => (ms['first tap, ms'] - 100) / ms['repeated tap, ms'],
    atMost: 1.3,
  },
  { label: 'first back, ms', value: (ms) => ms['first back, ms'], atMost: 70 },
]
