import { appEvents } from '@/platform/appEvents'
import { openPage } from '@/platform/pages'

declare module '@/platform/appEvents' {
  interface AppEvents {
    /** The scores that are shown have other levels now. */
    ratingSchemeChanged: void
  }
}

/** Opens the settings page on its tab for essays. */
export const openEssaySettings = () =>
  openPage('/pages/my/config/index?mode=0', {
    on: { reloadPage: ({ isReload }) => isReload && appEvents.emit('ratingSchemeChanged') },
  })
