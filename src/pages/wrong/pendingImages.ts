import { userKey } from '@/platform/storage'

/** The uploaded pictures that the camera hands to the book of wrong questions. */
export const pendingImagesKey = userKey<string[]>('wrong:pendingImages')
