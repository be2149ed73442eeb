/*
 * Joins the agents' routes, the chat sockets, the web pages and the sample chats into one area of
 * the service.
 */
import { defineArea } from '@service/school/area'
import { listen } from './answers/stream'
import { chatRoutes } from './chatRoutes'
import { chats } from './chats'
import { agentRoutes } from './routes'
import { sampleChats } from './samples'

/**
 * Resolved against this module, so the pages are found whatever the working directory is.
 */
const html = (name: string) => new URL(`./webPages/${name}.html`, import.meta.url)

export default defineArea({
  routes: [...agentRoutes, ...chatRoutes],
  sockets: [
    {
      path: '/model/:id',
      // A socket carries no session here; it is accepted if its chat exists. Closing it for an
      // unknown id keeps `listen` from making an entry for a chat that isn't there.
      connect: (context, id, socket) =>
        chats(context.state).has(id) ? listen(context, id, socket) : socket.close(),
    },
  ],
  webPages: [
    { path: '/tools/timer', title: '课堂计时', file: html('timer') },
    { path: '/mobile/wrong', title: '错题集（占位页面）', file: html('wrongBook') },
    { path: '/mobile/wrong/sheet/:id', title: '错题集（占位页面）', file: html('wrongBook') },
    { path: '/mobile/wrong/upload', title: '错题集（占位页面）', file: html('wrongBook') },
    { path: '/tools/decibels', title: '教室音量', file: html('decibels') },
  ],
  samples: { default: [sampleChats] },
})
