import type { CDPSession } from 'playwright-core'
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

/**
 * Scrolls to the end and gives the share of frames in % that never showed. To start counting them
 * keeps a slow phone busy for a moment.
 */
export async function scrollThrough(phone: Phone) {
  const stopCounting = await countFrames(phone.cdp)
  await scrollToEnd(phone)
  const { shown, dropped } = await stopCounting()
  return Math.round((dropped / (shown + dropped)) * 1000) / 10
}

interface TraceEvent {
  name: string
  args?: { frame_reporter?: { state: string; scroll_state: string } }
}

/** Asks the browser itself: it goes on scrolling while the page is busy. */
async function countFrames(cdp: CDPSession) {
  const frames = { shown: 0, dropped: 0 }
  const count = ({ value }: { value: object[] }) => {
    for (const { name, args } of value as TraceEvent[]) {
      const frame = name === 'PipelineReporter' && args?.frame_reporter
      if (!frame || frame.scroll_state === 'SCROLL_NONE') continue
      if (frame.state === 'STATE_DROPPED') frames.dropped += 1
      if (frame.state.startsWith('STATE_PRESENTED')) frames.shown += 1
    }
  }
  cdp.on('Tracing.dataCollected', count)
  await cdp.send('Tracing.start', { traceConfig: { includedCategories: ['benchmark'] } })
  return async () => {
    const complete = new Promise((resolve) => cdp.once('Tracing.tracingComplete', resolve))
    await cdp.send('Tracing.end')
    await complete
    cdp.off('Tracing.dataCollected', count)
    return frames
  }
}
