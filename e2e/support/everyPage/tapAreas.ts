/**
 * Runs in the browser. Lists the controls that a finger hits in less than 44 by 44 px, because they
 * are small or a neighbour overlaps them. Links within a sentence are exempt.
 */
export function findSmallTapAreas(): string[] {
  const least = 44
  const controls = 'button, a[href], input, textarea, [role=button], [role=switch]'

  const isShown = (element: Element) =>
    element.checkVisibility({ visibilityProperty: true }) && !element.closest('[inert]')

  function measure(control: Element) {
    control.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' })
    const { left, top, width, height } = control.getBoundingClientRect()
    const target = control.closest('label') ?? control
    const hits = (x: number, y: number) =>
      target.contains(document.elementFromPoint(left + width / 2 + x, top + height / 2 + y))
    // Beneath a popup.
    if (!hits(0, 0)) return undefined

    // Most controls pass here; measuring each of them in steps would take seconds.
    const half = (least - 1) / 2
    if (hits(-half, 0) && hits(half, 0) && hits(0, -half) && hits(0, half)) return [least, least]

    function reach(x: number, y: number) {
      let distance = 0
      while (distance < least && hits(x * (distance + 0.5), y * (distance + 0.5))) distance += 0.5
      return distance
    }
    return [reach(-1, 0) + reach(1, 0), reach(0, -1) + reach(0, 1)]
  }

  return [...document.querySelectorAll(controls)]
    .filter((control) => isShown(control) && !control.matches(':disabled'))
    .filter((control) => getComputedStyle(control).display !== 'inline')
    .flatMap((control) => {
      const size = measure(control)
      // Hit testing rounds to whole pixels.
      if (!size || Math.min(...size) >= least - 1) return []
      const name = control.ariaLabel ?? control.textContent.trim()
      return `${control.localName} "${name.slice(0, 30)}" ${size.join(' × ')} px`
    })
}
