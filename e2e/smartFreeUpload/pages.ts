/*
 * Lists the address of the page where photos of homework are uploaded.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/homework/smart/fastUpload/index', mayLose: 'a remark' },
] satisfies PageAddress[]
