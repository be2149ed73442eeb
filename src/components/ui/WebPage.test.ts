/*
 * Embeds a page of the app's own origin and one of another, and checks that only the first gets
 * the `allow` attribute and has its messages passed on.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import WebPage from './WebPage.vue'

it.each([
  { whose: "the vendor's", site: location.origin, isTrusted: true },
  { whose: "a stranger's", site: 'https://spy.example', isTrusted: false },
])('lends the microphone and listens to $whose page: $isTrusted', ({ site, isTrusted }) => {
  const props = { src: `${site}/tool`, allow: 'microphone' }
  const view = mount(WebPage, { props })
  const frame = view.get('iframe')
  expect(frame.attributes('allow')).toBe(isTrusted ? 'microphone' : undefined)

  // Makes the frame's window the same as the message's `source`, which leaves the origin as the
  // only difference between the cases.
  Object.defineProperty(frame.element, 'contentWindow', { value: window })
  const data = { type: 'GDW_REQUEST_PERMISSION', requestId: '1', name: 'microphone' }
  dispatchEvent(new MessageEvent('message', { data, source: window, origin: site }))
  expect(view.emitted('message')).toEqual(isTrusted ? [[[data]]] : undefined)
})
