/*
 * Starts the app: the platform is set up first, and then `start` runs at once or, where consent is
 * still needed, after the user accepts. Until then only the prompt is mounted, while monitoring,
 * stores and pages wait.
 */
import 'vant/lib/index.css'
import './styles/tokens.css'
import './styles/base.css'
import './styles/roles.css'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { onLaunch } from './appLaunch'
import CrashedApp from './CrashedApp.vue'
import { routes } from './config/routes'
import { appName, usesLocalService, version } from './config/settings'
import { tabs } from './config/tabBar'
import LaunchConsent from './LaunchConsent.vue'
import { loadPage } from './pages/loadPage'
import { handleCrash } from './platform/errorBoundary'
import { installUploadInterceptor } from './platform/http'
import { installKeyboardSupport } from './platform/keyboard'
import { startPages } from './platform/pages'
import { setAppVersion } from './platform/runtime'
import { ignoreStrayTaps } from './platform/strayTaps'
import { setSimulation } from './platform/simulation/device'
import { withoutSession } from './utils/account/sessionToken'
import { initMonitoring } from './utils/app/monitoring'
import { needsLaunchConsent } from './utils/app/launchConsent'
import { suffixOf } from './utils/upload/suffixOf'
import { uploadInterceptor } from './utils/upload/uploadInterceptor'

function start() {
  const app = createApp(App)
  // Mounting the crash screen on the body replaces whatever the failed app had there.
  handleCrash(app, () => createApp(CrashedApp).mount(document.body))
  initMonitoring()
  installUploadInterceptor(uploadInterceptor)
  // Pinia comes before `onLaunch` and the mount, so that stores can be used from here on, outside
  // components too.
  app.use(createPinia())
  onLaunch()
  app.mount('#app')
  void startPages({ appName, routes, tabs, load: loadPage, cleanAddress: withoutSession })
}

setAppVersion(version)
// The uploader is imported only when this callback runs, not as a static import of the entry
// script.
setSimulation(usesLocalService, async (path) => {
  const { uploadToOss } = await import('./utils/upload/uploadToOss')
  return uploadToOss(path, 'FILE', suffixOf(path))
})
ignoreStrayTaps()
installKeyboardSupport()

if (needsLaunchConsent()) {
  const prompt = createApp(LaunchConsent, {
    onAccept() {
      // Prompt and app share `#app`, so the prompt has to go before `start` mounts there.
      prompt.unmount()
      start()
    },
  })
  prompt.mount('#app')
} else {
  start()
}
