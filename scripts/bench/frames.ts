import type { CDPSession } from 'playwright-core'

interface TraceEvent {
  name: string
  args?: { frame_reporter?: { state: string; scroll_state: string } }
}

/**
 * Gives the share of frames in % that never showed while `act` ran: of all, or only of those that
 * scroll. To start counting them keeps a slow phone busy for a moment.
 */
export async function droppedFrames(
  cdp: CDPSession,
  kind: 'all' | 'scrolling',
  act: () => Promise<unknown>,
) {
  const frames = { shown: 0, dropped: 0 }
  // The browser itself is asked: it goes on scrolling while the page is busy.
  const count = ({ value }: { value: object[] }) => {
    for (const { name, args } of value as TraceEvent[]) {
      const frame = name === 'PipelineReporter' && args?.frame_reporter
      if (!frame || (kind === 'scrolling' && frame.scroll_state === 'SCROLL_NONE')) continue
      if (frame.state === 'STATE_DROPPED') frames.dropped += 1
      if (frame.state.startsWith('STATE_PRESENTED')) frames.shown += 1
    }
  }
  cdp.on('Tracing.dataCollected', count)
  await cdp.send('Tracing.start', { traceConfig: { includedCategories: ['benchmark'] } })
  await act()
  const complete = new Promise((resolve) => cdp.once('Tracing.tracingComplete', resolve))
  await cdp.send('Tracing.end')
  await complete
  cdp.off('Tracing.dataCollected', count)
  const { shown, dropped } = frames
  return Math.round((dropped / (shown + dropped)) * 1000) / 10
}
