// Checked by `npm run types`; never run.
import { expectTypeOf } from 'vitest'
import { openPage, replacePage, usePage } from '.'

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'example/note': {
      sends: { saved: { text: string }; closed: void }
      receives: { start: string }
    }
    'example/score': { sends: { saved: { score: number } } }
  }
}
declare const id: string

// The opened page.
const { opener } = usePage<'example/note'>()
opener.emit('saved', { text: '' })
opener.emit('closed')
opener.on('start', (data) => expectTypeOf(data).toEqualTypeOf<string>())
// @ts-expect-error An unknown name.
opener.emit('save', { text: '' })
// @ts-expect-error The payload that another page sends under this name.
opener.emit('saved', { score: 1 })
// @ts-expect-error A missing payload.
opener.emit('saved')
// @ts-expect-error The wrong direction.
opener.emit('start', '')
// @ts-expect-error A page must say which one it is before it can send.
usePage().opener.emit('closed')

// The opener, which names the page by its address.
const note = await openPage(`/example/note?id=${id}`, {
  on: { saved: (data) => expectTypeOf(data).toEqualTypeOf<{ text: string }>() },
})
note.emit('start', '')
// @ts-expect-error A wrong payload.
note.emit('start', 1)
// @ts-expect-error A message that only another page sends.
await openPage('/example/score', { on: { closed() {} } })
// @ts-expect-error A listener for another payload.
await replacePage('/example/score', { on: { saved: (data: { text: string }) => data } })
// @ts-expect-error An address of unknown form has no messages.
await openPage(id, { on: { saved() {} } })

// One of several pages.
await openPage(id ? '/example/note' : '/example/score', {
  on: {
    saved: (data) => expectTypeOf(data).toEqualTypeOf<{ text: string } | { score: number }>(),
    closed() {},
  },
})
const shared = usePage<'example/note' | 'example/score'>().opener
shared.emit('saved', { text: '', score: 1 })
// @ts-expect-error A payload that suits only one of them.
shared.emit('saved', { text: '' })
