/** Resets the pinch zoom, so that the app is at its normal size after a document is closed. */
export function resetZoom() {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (!viewport || (window.visualViewport?.scale ?? 1) <= 1) return
  const { content } = viewport
  viewport.content = `${content}, maximum-scale=1`
  setTimeout(() => (viewport.content = content), 300)
}
