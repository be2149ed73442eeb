// Checked by `npm run types`; never run.
import { expectTypeOf } from 'vitest'
import { appEvents } from './appEvents'

declare module '@/platform/appEvents' {
  interface AppEvents {
    examplePicked: { id: string }
  }
}

appEvents.emit('examplePicked', { id: '1' })
appEvents.on('examplePicked', (data) => expectTypeOf(data).toEqualTypeOf<{ id: string }>())
// @ts-expect-error An unknown name.
appEvents.on('examplePick', () => {})
// @ts-expect-error A wrong payload.
appEvents.emit('examplePicked', { id: 1 })
// @ts-expect-error A missing payload.
appEvents.emit('examplePicked')
