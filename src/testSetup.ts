import 'fake-indexeddb/auto'
import { disableAutoUnmount, enableAutoUnmount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, vi } from 'vitest'

// What a test has on the screen is gone before the next one.
disableAutoUnmount()
enableAutoUnmount(afterEach)

// Tests of the local service run without a browser.
const hasBrowser = typeof document !== 'undefined'

// Test files share their modules, so each test starts from an empty phone.
beforeEach(() => {
  if (!hasBrowser) return
  localStorage.clear()
  sessionStorage.clear()
  setActivePinia(createPinia())
})

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  if (hasBrowser) document.body.innerHTML = ''
})
