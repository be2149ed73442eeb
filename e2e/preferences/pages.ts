/*
 * Addresses of the settings page: plain, and with each of two modes as variants.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/my/config/index' },
  { path: '/pages/my/config/index', variant: 'homework', query: { mode: '1' } },
  { path: '/pages/my/config/index', variant: 'parents', query: { mode: '2' } },
] satisfies PageAddress[]
