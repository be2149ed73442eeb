/*
 * Lists the homework page twice, signed in and signed out.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/homework/index' },
  { path: '/pages/homework/index', variant: 'signed out', signedOut: true },
] satisfies PageAddress[]
