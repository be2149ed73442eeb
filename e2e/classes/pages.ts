/*
 * Lists the class pages in the states worth opening: the class tab signed in and signed out, the
 * management page, a class of the teacher's own and one she joined, and the two share pages.
 * Queries are functions of the server, so the ids come from the samples it holds.
 */
import { sampleColleagues } from '@service/areas/classes/samples'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { sampleClasses } from '@service/school/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/class/index' },
  { path: '/pages/class/index', variant: 'signed out', signedOut: true },
  { path: '/pages/class/classManage/index' },
  {
    path: '/pages/class/classAdmin/index',
    query: (server) => ({ classId: sampleClasses(server).poplars.id }),
  },
  {
    path: '/pages/class/classAdmin/index',
    variant: 'joined',
    query: (server) => ({ classId: sampleColleagues(server).joined.id }),
  },
  {
    path: '/pages/class/classAdmin/homework',
    query: (server) => ({ classId: sampleClasses(server).sunflowers.id }),
  },
  {
    path: '/pages/class/share/class/index',
    signedOut: true,
    query: (server) => ({ classId: sampleClasses(server).sunflowers.id }),
  },
  {
    path: '/pages/class/share/homework/index',
    signedOut: true,
    query(server) {
      const { id, classId } = sampleEssayHomework(server).open
      return { homeworkId: id, classId }
    },
  },
] satisfies PageAddress[]
