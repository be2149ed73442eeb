import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/index/ZcQuestionPage/index', query: { zcType: 'PyToWord' } },
] satisfies PageAddress[]
