/*
 * Checks the order in which open pages are called, that a page which throws doesn't keep the
 * others from their turn, and that closed pages get no more calls.
 */
import { expect, it, vi } from 'vitest'
import { addWebView, callWebViews } from './webViews'

it.each([
  ['b', 'b a c'],
  ['gone', 'a b c'],
  [undefined, 'a b c'],
])('calls the page of %s first, and every other once', (first, order) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const called: string[] = []
  const closed = ['a', 'b', 'c'].map((id) =>
    addWebView(id, () => {
      called.push(id)
      throw new Error('The page has failed')
    }),
  )
  callWebViews('reload', {}, first)
  for (const close of closed) close()
  // Adds nothing to `called`, as the pages are closed by now.
  callWebViews('reload', {}, first)
  expect(called.join(' ')).toBe(order)
})
