import 'fake-indexeddb/auto'
import { disableAutoUnmount, enableAutoUnmount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, vi } from 'vitest'
import { appEvents } from './platform/appEvents'
import { dialogs } from './platform/dialogs'
import { lossWarning } from './platform/drafts'
import { setSimulation } from './platform/simulation/device'

// Components mounted by a test are unmounted before the next one.
disableAutoUnmount()
enableAutoUnmount(afterEach)

// Tests of the local service run without a browser.
const hasBrowser = typeof document !== 'undefined'

// Test files share their modules, so storage, stores and dialogs are reset for each test.
beforeEach(() => {
  if (!hasBrowser) return
  localStorage.clear()
  sessionStorage.clear()
  Object.assign(dialogs, { toast: undefined, loading: undefined, modals: [], actions: undefined })
  lossWarning.isGiven = false
  setSimulation(true)
  setActivePinia(createPinia())
})

/** What a test runs outside of a component would go on loading its lists in other tests. */
const subscriptions: Array<() => void> = []
beforeEach(() => {
  const { on } = appEvents
  vi.spyOn(appEvents, 'on').mockImplementation((name, handler) => {
    const end = on(name, handler)
    subscriptions.push(end)
    return end
  })
})

afterEach(() => {
  for (const end of subscriptions.splice(0)) end()
  vi.useRealTimers()
  vi.restoreAllMocks()
  if (hasBrowser) document.body.innerHTML = ''
})
