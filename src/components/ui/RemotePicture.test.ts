/*
 * Puts a picture inside a button and fires its load and error events by hand, to see what it shows
 * and who gets the taps. A failed picture takes the next tap as a retry, whereas a decorative one
 * leaves it to the button and waits for the network. `props` is reactive, so a test can change the
 * address after mounting.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, nextTick, reactive } from 'vue'
import { appEvents } from '@/platform/appEvents'
import RemotePicture from './RemotePicture.vue'

function showInButton(more: { decorative?: boolean } = {}) {
  const props = reactive({ src: '/page1.jpg' as string | undefined, alt: '作文', ...more })
  const open = vi.fn()
  const view = mount(() => h('button', { onClick: open }, h(RemotePicture, { ...props })), {
    attachTo: document.body,
  })
  // Looks the image up at each call, because a new address brings a new element.
  return { props, open, picture: () => view.get('img') }
}

it('loads a failed picture again on a tap, which its parent gets only afterwards', async () => {
  const { open, picture } = showInButton()
  await picture().trigger('error')
  // The blank picture that replaces it loads too.
  await picture().trigger('load')
  expect(picture().attributes('src')).not.toBe('/page1.jpg')
  expect(picture().attributes('alt')).toBe('作文加载失败，点击重试')

  await picture().trigger('click')
  expect(picture().attributes()).toMatchObject({ src: '/page1.jpg', alt: '作文' })
  // The retrying tap must not bubble up to the button; after the picture has loaded, the next one
  // does.
  expect(open).not.toHaveBeenCalled()

  await picture().trigger('load')
  await picture().trigger('click')
  expect(open).toHaveBeenCalledOnce()
})

it('lets a tap through a failed decoration, and loads it when the network is back', async () => {
  const { open, picture } = showInButton({ decorative: true })
  await picture().trigger('error')
  await picture().trigger('click')
  expect(open).toHaveBeenCalledOnce()
  expect(picture().attributes('src')).not.toBe('/page1.jpg')

  appEvents.emit('networkRecovered')
  await nextTick()
  expect(picture().attributes('src')).toBe('/page1.jpg')
})

it('follows its address: neither the picture nor the failure of the last one stays', async () => {
  const { props, picture } = showInButton()
  const first = picture()
  props.src = '/page2.jpg'
  await nextTick()
  expect(picture().element).not.toBe(first.element)
  // A late error of page 1 reaches an element that has been replaced, and must not mark page 2 as
  // failed.
  await first.trigger('error')
  expect(picture().attributes('src')).toBe('/page2.jpg')

  await picture().trigger('error')
  // Without an address there is nothing to retry, so the normal `alt` returns over a blank
  // picture.
  props.src = undefined
  await nextTick()
  expect(picture().attributes()).toMatchObject({
    alt: '作文',
    src: expect.stringMatching(/^data:/),
  })
})
