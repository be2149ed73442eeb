import type { PageMessages } from '@/platform/pages/messages'
import type { LocalServer } from '@service/server'

/** A value, or how to find it in the sample data of a running service. */
type FromSamples<T> = T | ((server: LocalServer) => T)

/** One way to open a page. Each area exports its list as the default of e2e/<area>/pages.ts. */
export type PageAddress = Address & (WithMessages[keyof PageMessages] | { messages?: undefined })

interface Address {
  /** Such as '/pages/zw/index'. */
  path: string
  /** Tells several addresses of one page apart. */
  variant?: string
  /** The values are encoded here. */
  query?: FromSamples<Record<string, string | number>>
  /** Otherwise the sample teacher is signed in. */
  signedOut?: boolean
  /** What may be typed here and left without a question: 'a nickname'. */
  mayLose?: string
  /** The buttons that open a form in a sheet: closing it must not lose what was typed. */
  sheets?: string[]
  /** What the app's storage holds before the page opens, by key. */
  storage?: FromSamples<Record<string, unknown>>
  /** The texts of spinners that may stay, because they follow a job of the service: '导出中'. */
  runningJobs?: string[]
}

type WithMessages = {
  [Path in keyof PageMessages]: PageMessages[Path] extends { receives: infer Payloads }
    ? {
        path: `/${Path}`
        /** What the opener sends to the page, by message name. */
        messages: FromSamples<Partial<Payloads>>
      }
    : never
}

export function fromSamples<T extends object>(
  value: FromSamples<T> | undefined,
  server: LocalServer,
): T | undefined {
  return typeof value === 'function' ? value(server) : value
}

/** The whole address, with further values for its query. */
export function withQuery(address: PageAddress, server: LocalServer, further: object = {}) {
  const values = Object.entries({ ...further, ...fromSamples(address.query, server) })
  const query = values.map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  return `${address.path}?${query.join('&')}`
}

/** The addresses of all areas. */
export function findAddresses() {
  const lists = import.meta.glob<PageAddress[]>('/e2e/*/pages.ts', {
    eager: true,
    import: 'default',
  })
  return Object.entries(lists).flatMap(([file, addresses]) =>
    addresses.map((address) => ({ ...address, area: file.split('/')[2] })),
  )
}

export function findMismatches(pages: string[], addresses: PageAddress[]): string[] {
  const paths = new Set(addresses.map(({ path }) => path))
  return [
    ...pages
      .filter((path) => !paths.has(path))
      .map((path) => `${path} has no address: add one to e2e/<area>/pages.ts`),
    ...[...paths]
      .filter((path) => !pages.includes(path))
      .map((path) => `${path} has an address, but is no page`),
  ]
}
