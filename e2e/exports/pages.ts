/*
 * Names the export list, where a job may still be running.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [{ path: '/pages/my/export/index', runningJobs: ['导出中'] }] satisfies PageAddress[]
