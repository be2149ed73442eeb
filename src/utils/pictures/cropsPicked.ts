import { deviceKey } from '@/platform/storage'

/**
 * The teacher crops each picture that she picks for a text or a score list. For pupils' works she
 * sets that apart: `isEditImg` of the user store.
 */
export const cropsPickedKey = deviceKey<boolean>('editImg')
