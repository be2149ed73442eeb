// Checked by `npm run types`; never run.
import { expectTypeOf } from 'vitest'
import { deviceKey, userKey } from './storage'

const draftKey = userKey<{ text: string }>('draft')
expectTypeOf(draftKey.get()).toEqualTypeOf<{ text: string } | undefined>()
// @ts-expect-error A value of another type.
draftKey.set({ text: 1 })
// @ts-expect-error A key without a type takes no value.
deviceKey('tipSeen').set(true)
