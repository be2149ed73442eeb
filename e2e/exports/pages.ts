import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/my/export/index', sheets: ['重命名'], runningJobs: ['导出中'] },
] satisfies PageAddress[]
