import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [{ path: '/pages/homework/clock/time/index' }] satisfies PageAddress[]
