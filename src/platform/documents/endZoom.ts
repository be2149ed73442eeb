/** A teacher who has zoomed in to read gets the app back at its own size. */
export function endZoom() {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (!viewport || (window.visualViewport?.scale ?? 1) <= 1) return
  const { content } = viewport
  viewport.content = `${content}, maximum-scale=1`
  setTimeout(() => (viewport.content = content), 300)
}
