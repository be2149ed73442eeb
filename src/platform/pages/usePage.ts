import { inject } from 'vue'
import { createChannel } from './channel'
import { pageKey } from './hooks'
import type { ChannelToOpener, PageMessages } from './messages'
import { isTab, topPage } from './stack'

/** The page that contains the calling component. To use `opener`, give the page's path as `Path`. */
export function usePage<Path extends keyof PageMessages | undefined = undefined>() {
  const page = inject(pageKey, undefined)
  return {
    /** The same after a reload of the app, and never that of another page. */
    key: page?.key ?? '',
    route: page?.route.path ?? '',
    query: page?.query ?? {},
    /** It stays open behind the others. */
    isTab: () => Boolean(page && isTab(page.route.path)),
    /** Messages to and from the page that opened this one. */
    opener: (page?.opener ?? createChannel()[1]) as ChannelToOpener<Path>,
    /** Names the host of a strange web page in the navigation bar, in the place of the title. */
    showHost: (host: string) => void (page && (page.host.value = host)),
    /** Whether no other page covers this one. */
    isOnTop: () => !page || topPage() === page,
  }
}
