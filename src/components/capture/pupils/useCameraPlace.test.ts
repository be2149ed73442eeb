/*
 * Opens two cameras in turn and checks whether the second resumes the pupil that the first one
 * kept. The same page key stands for a reload, and another expireTime for a new login.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { useUserStore } from '@/stores/modules/user'
import { useCameraPlace } from './useCameraPlace'

function openCamera(page: string, homeworkId: string, session: number) {
  // Must come before the mount, because useCameraPlace reads the session and the stored place as
  // soon as it is called.
  useUserStore().setLoginInfo({ token: 't', expireTime: session, userInfo: { id: '1' } })
  let place!: ReturnType<typeof useCameraPlace>
  const setup = () => {
    place = useCameraPlace(homeworkId)
    return () => undefined
  }
  mount({ setup }, { global: { provide: { [pageKey as symbol]: { key: page, route: {} } } } })
  return place
}

// A new session resumes the pupil on another page too, but not for other homework.
it.each([
  { when: 'the app was reloaded', page: 'first', session: 1, pupil: 'ann' },
  { when: 'she had to sign in again', page: 'next', session: 2, pupil: 'ann' },
  { when: 'the camera is opened anew', page: 'next', session: 1, pupil: undefined },
  { when: 'it is for other homework', page: 'next', homework: 'other', session: 2 },
])('when $when, it goes on with $pupil', ({ page, homework = 'h', session, pupil }) => {
  openCamera('first', 'h', 1).keep('ann')
  expect(openCamera(page, homework, session).resumedPupil).toBe(pupil)
})
