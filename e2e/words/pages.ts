/*
 * Gives the addresses of four word pages, none of which needs an id from the samples.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/zc/index' },
  { path: '/pages/zc/chinese/index' },
  { path: '/pages/zc/english/index' },
  { path: '/pages/index/ZcQuestionPage/index', query: { zcType: 'PyToWord' } },
] satisfies PageAddress[]
