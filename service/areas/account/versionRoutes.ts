import type { VersionInfo } from '@/api/account/auth'
import { openRoute } from '@service/school/route'

/** The releases in the stores; the app of this repository is the current one. */
const currentVersions: VersionInfo = {
  iosVersion: 330,
  iosForceUpdate: false,
  version: 330,
  forceUpdate: false,
  apkInfo: {
    versionName: '3.0.74',
    fileUrl: 'https://download.gradwyn.example/gradwyn-3.0.74.apk',
  },
  wgtVersion: 330,
  wgtFileUrl: 'https://download.gradwyn.example/gradwyn-3.0.74.wgt',
}

export const versionRoutes = [openRoute('GET', '/user/auth/info/version', () => currentVersions)]
