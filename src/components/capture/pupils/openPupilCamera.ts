import { openPage } from '@/platform/pages'
import { userKey } from '@/platform/storage'

export type PupilCameraPage =
  | 'pages/homework/upload/custom-camera'
  | 'pages/homework/smart/continueCamera/custom-camera'

/** Whom the teacher is photographing, for when the app is reloaded or she has to sign in again. */
export const photographedKey = userKey<{ homeworkId: string; pupil: string }>('photographedPupil')

/** Opens the camera anew: it doesn't go on with whom an earlier one was left at. */
export function openPupilCamera(
  page: PupilCameraPage,
  query: string,
  reloadPage: (message: { isReload: true }) => unknown,
) {
  photographedKey.remove()
  return openPage(`/${page}?${query}` as const, { on: { reloadPage } })
}
