import { defineStore } from 'pinia'
import { ref, toRef } from 'vue'
import { getUserInfo, type Session, type UserInfo } from '@/api/account/auth'
import { askModal } from '@/platform/dialogs'
import { hasDrafts } from '@/platform/drafts'
import { removeDocuments } from '@/platform/files'
import { rebuildPagesBeneath, replacePage, topRoute } from '@/platform/pages'
import { restartApp } from '@/platform/release'
import { clearUserStorage, deviceKey, userKey } from '@/platform/storage'
import { expireTimeKey, tokenKey, userInfoKey } from '@/utils/account/sessionKeys'
import { forgetLeftPage, signInAddress } from '@/utils/account/signInAddress'
import { setMonitorUser } from '@/utils/app/monitoring'
import { discardAllPictures } from '@/utils/pictures/pictureList'
import { trackLatest } from '@/utils/page/trackLatest'

export type CropMode = 'AI_CROP' | 'HANDLE_CROP' | 'NO_CROP'

/** The id of the teacher whose unsent work outlived the session. */
const workOwnerKey = userKey<string>('unsentWorkOwner')
const editImgKey = deviceKey<boolean>('isEditImg')
const cropConfigKey = deviceKey<CropMode>('cropConfig')
const continuationPhotoKey = deviceKey<boolean>('isContinuationPhoto')

const idText = (user?: UserInfo | null) => String(user?.id ?? '')

/** The next teacher on this phone must not see the previous one's storage, files or open pages. */
export function removeTeacherData() {
  clearUserStorage()
  discardAllPictures()
  hideTeacherData()
}

function hideTeacherData() {
  // Exports name pupils and their scores.
  removeDocuments(Infinity).catch(() => {})
  rebuildPagesBeneath()
}

/** The session and the teacher's picture settings. Both survive a restart. */
export const useUserStore = defineStore('user', () => {
  const token = ref(tokenKey.get() ?? '')
  const expireTime = ref(expireTimeKey.get() ?? 0)
  /** Null after signing out, also for pages that are still on the screen. */
  const userInfo = ref<UserInfo | null>(userInfoKey.get() ?? {})
  // Not a computed: that would keep its value while the clock runs past the expiry.
  const isLogin = toRef(() => token.value !== '' && Date.now() < expireTime.value)

  /** The home page may still show its marketing popup in this run of the app. */
  const isPopup = ref(true)
  /** The home page shows its floating activity badge. */
  const isPatch = ref(false)

  /** Every picture is cropped by hand before it is uploaded. */
  const isEditImg = ref(editImgKey.get() ?? false)
  const cropConfig = ref(cropConfigKey.get() ?? 'AI_CROP')
  /** The camera opens again after each picture. */
  const isContinuationPhoto = ref(continuationPhotoKey.get() ?? false)

  /**
   * Ends the session and opens the sign-in page. Unsent work stays for when the same teacher signs in
   * again; an expired session keeps the open pages, too.
   */
  async function logout({ expired = false } = {}): Promise<void> {
    const stored = tokenKey.get()
    // She has signed in again in another window, and this one still has the session that ran out.
    if ((expired || !isLogin.value) && stored && stored !== token.value) return followStorage()

    const isDeliberate = isLogin.value && !expired
    if (idText(userInfo.value)) workOwnerKey.set(idText(userInfo.value))
    token.value = ''
    expireTime.value = 0
    userInfo.value = null
    for (const key of [tokenKey, expireTimeKey, userInfoKey]) key.remove()
    setMonitorUser()
    // Only now: a page that closes during a session takes its drafts along.
    if (isDeliberate) hideTeacherData()

    // Already on a sign-in page: keep its input and its redirect.
    if (topRoute()?.startsWith('pages/login/')) return
    // If the page fails to load, a toast has said so, and the next request ends up here again.
    await replacePage(signInAddress()).catch(() => {})
  }

  /** The id of the teacher whose work is on this phone. */
  const lastTeacher = () => idText(userInfoKey.get()) || workOwnerKey.get()

  function setLoginInfo(session: Session) {
    // An empty reply would pass for another teacher's, and remove this one's work.
    if (!session?.token) throw new Error('The reply contains no session')
    const previous = lastTeacher()
    const isSame = previous === idText(session.userInfo)
    if (!isSame) removeTeacherData()
    if (previous && !isSame) forgetLeftPage()
    workOwnerKey.remove()

    token.value = session.token
    expireTime.value = session.expireTime
    storeUserInfo(session.userInfo)
    tokenKey.set(session.token)
    expireTimeKey.set(session.expireTime)
  }

  /**
   * Signs in, unless somebody else's unsent work is on this phone and the teacher wants it to stay.
   * Resolves to whether she is signed in.
   */
  async function signIn(session: Session): Promise<boolean> {
    const previous = lastTeacher()
    const isAnother = session?.token && previous && previous !== idText(session.userInfo)
    if (isAnother && hasDrafts()) {
      const content = '这部手机上还有另一位老师没提交的内容或照片，登录后会被删除。确定要登录吗？'
      if ((await askModal({ title: '提示', content, danger: true })) !== 'confirmed') return false
    }
    setLoginInfo(session)
    return true
  }

  // Other windows follow. Of the same teacher's next session, only the user info may be the same.
  userInfoKey.onChangeElsewhere(followStorage)
  expireTimeKey.onChangeElsewhere(followStorage)

  /** A different teacher restarts the app, whereas an expired session keeps this window's input. */
  function followStorage() {
    const info = userInfoKey.get()
    const teacher = idText(info) || workOwnerKey.get() || ''
    if (teacher !== idText(userInfo.value)) return restartApp()
    token.value = tokenKey.get() ?? ''
    expireTime.value = expireTimeKey.get() ?? 0
    if (info) userInfo.value = info
  }

  function storeUserInfo(info: UserInfo) {
    userInfo.value = info
    userInfoKey.set(info)
    setMonitorUser(info)
  }

  const newRequest = trackLatest()
  async function updateUserInfo() {
    const isLatest = newRequest()
    const requestToken = token.value
    try {
      const info = await getUserInfo()
      // Without an id, the teacher's own work would pass for another's at the next sign-in.
      if (!idText(info)) throw new Error('The reply names no teacher')
      // Drop the reply if the session has changed or a newer refresh has started.
      if (requestToken === token.value && isLatest()) storeUserInfo(info)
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
    editImgKey.set(value)
  }

  function setCropConfig(value: CropMode) {
    cropConfig.value = value
    cropConfigKey.set(value)
  }

  function setContinuationPhoto(value: boolean) {
    isContinuationPhoto.value = value
    continuationPhotoKey.set(value)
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
    signIn,
    updateUserInfo,
    setPopupStatus,
    setPatch,
    setEditImg,
    setCropConfig,
    setContinuationPhoto,
  }
})
