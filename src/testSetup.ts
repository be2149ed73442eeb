import 'fake-indexeddb/auto'
import { disableAutoUnmount, enableAutoUnmount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, vi } from 'vitest'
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

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  if (hasBrowser) document.body.innerHTML = ''
})
