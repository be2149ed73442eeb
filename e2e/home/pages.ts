/*
 * Lists the addresses of the home area; a query is a function where it needs the server's own
 * address.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/index/index' },
  { path: '/pages/index/help/index' },
  {
    path: '/pages/index/help/webUrl/index',
    query: ({ url }) => ({ htmlUrl: `${url}/website/introduction` }),
  },
  { path: '/pages/h5/h5', query: ({ url }) => ({ toUrl: `${url}/h5/tools/timer` }) },
  { path: '/pages/agent/useOnComputer/index', query: { agentName: '教案生成' } },
] satisfies PageAddress[]
