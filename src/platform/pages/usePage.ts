import { inject } from 'vue'
import { createChannel } from './channel'
import { pageKey } from './hooks'
import { topPage } from './stack'

/** The page that contains the calling component. */
export function usePage() {
  const page = inject(pageKey, undefined)
  return {
    route: page?.route.path ?? '',
    query: page?.query ?? {},
    /** Messages to and from the page that opened this one. */
    opener: page?.opener ?? createChannel()[1],
    /** Whether no other page covers this one. */
    isOnTop: () => !page || topPage() === page,
  }
}
