import { droppedFrames } from './frames'
import type { Phone } from './phone'

/** As fast as a thumb that flicks again and again. */
const speed = 4000
const gesture = { x: 195, y: 600, yDistance: -speed, speed, gestureSourceType: 'mouse' } as const

/** Scrolls the page on top to its very end. */
export async function scrollToEnd({ page, cdp }: Phone) {
  // A locator's own scripts would keep a slow phone busy for a tenth of a second.
  const place = () =>
    page.evaluate(() => document.querySelector('section.page:not(.covered) > main')!.scrollTop)
  // A list loads its next page when it comes near its end.
  for (let from = -1, to = 0; to > from; to = await place()) {
    from = to
    await cdp.send('Input.synthesizeScrollGesture', gesture)
  }
}

/** Scrolls to the end and gives the share of frames in % that never showed. */
export const scrollThrough = (phone: Phone) =>
  droppedFrames(phone.cdp, 'scrolling', () => scrollToEnd(phone))
