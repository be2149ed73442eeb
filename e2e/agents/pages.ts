/*
 * Describes how to open the pages of the AI tools, the wrong-question book and the class comments.
 * Fixed queries are plain objects; those that need the server's URL or a sample's id are functions
 * of the running server.
 */
import { sampleChats } from '@service/areas/agents/samples'
import { writtenComments } from '@service/areas/classComments/routes'
import { sampleClassComments } from '@service/areas/classComments/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/agent/index' },
  { path: '/pages/agent/index', variant: 'search', query: { keyword: '课' } },
  { path: '/pages/agent/talkRecord/index' },
  { path: '/pages/agent/html/index', query: ({ url }) => ({ htmlUrl: `${url}/h5/tools/timer` }) },
  { path: '/pages/agent/form', query: { id: 'lessonPlan' } },
  {
    path: '/pages/agent/talkPage/index',
    mayLose: 'an unsent line',
    // The id is looked up when the page is opened, as it belongs to the data of that one server.
    query: (server) => ({ id: sampleChats(server).plan.id }),
  },
  { path: '/pages/wrong/h5/index' },
  { path: '/pages/wrong/camera/index' },
  { path: '/pages/class/comment/index' },
  { path: '/pages/agent/class-comment/index', query: { chatId: writtenComments } },
  {
    path: '/pages/agent/class-comment/commentDetails/index',
    query: (server) => ({ commentId: sampleClassComments(server).midterm.id }),
  },
] satisfies PageAddress[]
