/*
 * Opens and drops the spare entry under a stubbed Navigation API, once per way of going back.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { completesOwnMove, dropSpareEntry, isSpareEntry, keepSpareEntry } from './browserHistory'

it.each([
  { does: 'knows', isComplete: true, moved: { byNavigation: [['0']], byHistory: [] } },
  { does: 'lacks', isComplete: false, moved: { byNavigation: [], byHistory: [[-1]] } },
])(
  'goes back rightly where the Navigation API $does the entries of pushState',
  async ({ isComplete, moved }) => {
    history.replaceState(null, '')
    const all = [0, 1].map((index) => ({ key: String(index), index }))
    // Without the second entry, the current key stays '0' after `pushState`, which makes the code
    // fall back to `history.go`.
    const known = () => all.slice(0, isComplete && isSpareEntry() ? 2 : 1)
    const traverseTo = vi.fn<(key: string) => object>(() => ({}))
    vi.stubGlobal('navigation', {
      entries: known,
      get currentEntry() {
        return known().at(-1)
      },
      traverseTo,
    })
    onTestFinished(() => void vi.unstubAllGlobals())
    const go = vi.spyOn(history, 'go').mockImplementation(() => {})

    keepSpareEntry()
    const dropped = dropSpareEntry()
    // Both ways of moving are mocked, so no `popstate` comes; this call stands in for it and lets
    // `dropped` resolve.
    completesOwnMove()
    await dropped
    expect({ byNavigation: traverseTo.mock.calls, byHistory: go.mock.calls }).toEqual(moved)
  },
)
