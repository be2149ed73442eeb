import { sampleClassComments, sampleCommentChat } from '@service/areas/classComments/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/class/comment/index' },
  { path: '/pages/agent/class-comment/index', query: { chatId: sampleCommentChat } },
  {
    path: '/pages/agent/class-comment/commentDetails/index',
    query: (server) => ({ commentId: sampleClassComments(server).midterm.id }),
  },
] satisfies PageAddress[]
