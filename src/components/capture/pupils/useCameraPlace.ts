import { usePage } from '@/platform/pages'
import { userKey } from '@/platform/storage'
import { expireTimeKey } from '@/utils/account/sessionKeys'

interface Place {
  page: string
  homeworkId: string
  /** When the session ends, which tells it from others. */
  session?: number
  pupil: string
}

const placeKey = userKey<Place>('photographedPupil')

/**
 * Whom the teacher was photographing when the app was reloaded, or had her sign in again. A camera
 * that she opens anew begins with the first pupil.
 */
export function useCameraPlace(homeworkId: string) {
  const { key: page } = usePage()
  const session = expireTimeKey.get()
  const left = placeKey.get()
  const isResumed =
    left?.page === page || (left?.homeworkId === homeworkId && left.session !== session)
  return {
    resumedPupil: isResumed ? left?.pupil : undefined,
    keep: (pupil: string) => placeKey.set({ page, homeworkId, session, pupil }),
    forget: placeKey.remove,
  }
}
