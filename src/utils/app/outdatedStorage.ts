import { deviceKey } from '@/platform/storage'

/** Stored by earlier versions, now kept in memory. The first held ids that are enough to sign in. */
const outdatedKeys = [
  'signInDetails',
  'subjectOptions',
  'kingKong_topTools',
  'kingKong_homeFunctions',
  'kingKong_classTools',
  'kingKong_blocks',
]

export function removeOutdatedStorage(): void {
  for (const name of outdatedKeys) deviceKey(name).remove()
}
