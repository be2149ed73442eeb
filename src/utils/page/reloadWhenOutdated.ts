import { onScopeDispose } from 'vue'
import type {} from '@/api/failure'
import { appEvents } from '@/platform/appEvents'

/**
 * For a list: it loads again after a reply got lost, a record turned out to be gone or the app was away
 * for long, because the service may have something else than it shows.
 */
export const reloadWhenOutdated = (load: () => unknown) =>
  onScopeDispose(
    appEvents.on('listsOutdated', () => void load()),
    true,
  )
