import { defineStore } from 'pinia'
import { ref, toRef } from 'vue'
import { getUserInfo, type Session, type UserInfo } from '@/api/account/auth'
import { rebuildPagesBeneath, replacePage, topRoute } from '@/platform/pages'
import { restartApp } from '@/platform/runtime'
import { storage } from '@/platform/storage'
import { setMonitorUser } from '@/utils/app/arms'
import { removeTeacherWork } from '@/utils/account/teacherWork'

export type CropMode = 'AI_CROP' | 'HANDLE_CROP' | 'NO_CROP'

/** The id of the teacher whose unsent work outlived the session. */
const workOwnerKey = 'unsentWorkOwner'
const idText = (user?: UserInfo | null) => String(user?.id ?? '')

/** The session and the teacher's picture settings. Both survive a restart. */
export const useUserStore = defineStore('user', () => {
  const token = ref(storage.get<string>('token') ?? '')
  const expireTime = ref(storage.get<number>('expireTime') ?? 0)
  /** Null after signing out, also for pages that are still on the screen. */
  const userInfo = ref<UserInfo | null>(storage.get<UserInfo>('userInfo') ?? {})
  // Not a computed: that would keep its value while the clock runs past the expiry.
  const isLogin = toRef(() => token.value !== '' && Date.now() < expireTime.value)

  /** The home page may still show its marketing popup in this run of the app. */
  const isPopup = ref(true)
  /** The home page shows its floating activity badge. */
  const isPatch = ref(false)

  /** Every picture is cropped by hand before it is uploaded. */
  const isEditImg = ref(storage.get<boolean>('isEditImg') ?? false)
  const cropConfig = ref(storage.get<CropMode>('cropConfig') ?? 'AI_CROP')
  /** The camera opens again after each picture. */
  const isContinuationPhoto = ref(storage.get<boolean>('isContinuationPhoto') ?? false)

  /**
   * Ends the session and opens the sign-in page. A deliberate sign-out deletes the teacher's unsent
   * work; an expired session keeps it for when the same teacher signs in again.
   */
  async function logout({ expired = false } = {}) {
    if (isLogin.value && !expired) {
      removeTeacherWork()
      rebuildPagesBeneath()
    } else if (idText(userInfo.value)) storage.set(workOwnerKey, idText(userInfo.value))

    token.value = ''
    expireTime.value = 0
    userInfo.value = null
    for (const key of ['token', 'expireTime', 'userInfo']) storage.remove(key)
    setMonitorUser()

    const route = topRoute()
    // Already on a sign-in page: keep its input and its redirect.
    if (route?.startsWith('pages/login/')) return
    const redirect = route && route !== 'pages/index/index' ? `?redirect=/${route}` : ''
    // If the page fails to load, a toast has said so, and the next request ends up here again.
    await replacePage(`/pages/login/index${redirect}`).catch(() => {})
  }

  function setLoginInfo(session: Session) {
    const previous = idText(storage.get<UserInfo>('userInfo')) || storage.get<string>(workOwnerKey)
    if (previous !== idText(session.userInfo)) {
      removeTeacherWork()
      rebuildPagesBeneath()
    }
    storage.remove(workOwnerKey)

    token.value = session.token
    expireTime.value = session.expireTime
    storage.set('token', session.token)
    storage.set('expireTime', session.expireTime)
    storeUserInfo(session.userInfo)
  }

  // Follows session changes in other windows; the user info is written last. A different teacher
  // restarts the app, whereas an expired session keeps this window's input.
  storage.onChangeElsewhere('userInfo', () => {
    const info = storage.get<UserInfo>('userInfo')
    const teacher = idText(info) || storage.get<string>(workOwnerKey) || ''
    if (teacher !== idText(userInfo.value)) return restartApp()
    token.value = storage.get<string>('token') ?? ''
    expireTime.value = storage.get<number>('expireTime') ?? 0
    if (info) userInfo.value = info
  })

  function storeUserInfo(info: UserInfo) {
    userInfo.value = info
    storage.set('userInfo', info)
    setMonitorUser(info)
  }

  let refreshes = 0
  async function updateUserInfo() {
    const refresh = (refreshes += 1)
    const requestToken = token.value
    try {
      const info = await getUserInfo()
      // Drop the reply if the session has changed or a newer refresh has started.
      if (requestToken === token.value && refresh === refreshes) storeUserInfo(info)
    } catch (error) {
      console.error('获取用户信息失败', error)
    }
  }

  function setPopupStatus(value: boolean) {
    isPopup.value = value
  }

  function setPatch(value: boolean) {
    isPatch.value = value
  }

  function setEditImg(value: boolean) {
    isEditImg.value = value
    storage.set('isEditImg', value)
  }

  function setCropConfig(value: CropMode) {
    cropConfig.value = value
    storage.set('cropConfig', value)
  }

  function setContinuationPhoto(value: boolean) {
    isContinuationPhoto.value = value
    storage.set('isContinuationPhoto', value)
  }

  return {
    token,
    userInfo,
    isLogin,
    isPopup,
    isPatch,
    isEditImg,
    cropConfig,
    isContinuationPhoto,
    logout,
    setLoginInfo,
    updateUserInfo,
    setPopupStatus,
    setPatch,
    setEditImg,
    setCropConfig,
    setContinuationPhoto,
  }
})
