/**
 * Runs in the browser. Lists the texts of which a part is cut off at the side of a box, without an
 * ellipsis and without a way to scroll there.
 */
export function findCutTexts(): string[] {
  const styles = new Map<Element, CSSStyleDeclaration>()
  function styleOf(element: Element) {
    if (!styles.has(element)) styles.set(element, getComputedStyle(element))
    return styles.get(element)!
  }

  /** The box that cuts off text which reaches from `left` to `right`. */
  function cutterOf(parent: Element, left: number, right: number) {
    let isOwnText = true
    for (let box: Element | null = parent; box; box = box.parentElement) {
      const { display, overflowX, textOverflow, webkitLineClamp, position } = styleOf(box)
      if (display === 'inline' || display === 'contents') continue
      const hasEllipsis = isOwnText && (textOverflow === 'ellipsis' || webkitLineClamp !== 'none')
      if (hasEllipsis || overflowX === 'auto' || overflowX === 'scroll') return undefined
      const edge = box.getBoundingClientRect()
      // A button's neighbour may cover what sticks out of it.
      if (overflowX !== 'visible' || box.matches('button, a, [role=tab]')) {
        const isHiddenOnPurpose = left > edge.right - 2 || right < edge.left + 2
        if (isHiddenOnPurpose) return undefined
        if (left < edge.left - 1 || right > edge.right + 1) return box
      }
      if (position === 'fixed') return undefined
      isOwnText = false
    }
  }

  const found = new Set<string>()
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  const range = document.createRange()
  while (texts.nextNode()) {
    const text = texts.currentNode as Text
    const parent = text.parentElement!
    if (!text.data.trim() || !parent.checkVisibility({ visibilityProperty: true })) continue
    range.selectNodeContents(text)
    const { left, right, width } = range.getBoundingClientRect()
    const cutter = width > 1 && cutterOf(parent, left, right)
    if (!cutter) continue
    const names = [cutter, parent].map((it) => [it.localName, ...it.classList].join('.'))
    found.add(`${names.join(' … ')} "${text.data.trim().slice(0, 40)}"`)
  }
  return [...found]
}
