/*
 * Addresses of two class pages. Both need a class id, which is looked up in the server's own
 * sample data.
 */
import { sampleClasses } from '@service/school/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/class/classAdmin/index',
    variant: 'with parents',
    query: (server) => ({ classId: sampleClasses(server).sunflowers.id }),
  },
  {
    path: '/pages/class/zwGather/index',
    query: (server) => ({ classId: sampleClasses(server).sunflowers.id }),
  },
] satisfies PageAddress[]
