export interface Screen {
  /** Changes when the page does. */
  fingerprint: string
  isAnimating: boolean
  /** Spinners and skeletons in view. */
  loading: string[]
  failureViews: string[]
  isBlank: boolean
  /** Texts that show a missing or unformatted value. */
  rawValues: string[]
  tooWide: string[]
  /** Text fields in which an iPhone zooms in when they are tapped. */
  smallFields: string[]
}

/** Runs in the browser, so it can use nothing from outside its own body. */
export function readScreen(runningJobs: string[]): Screen {
  const loading = '.van-loading, .van-skeleton, [aria-busy=true], .pages > [role=progressbar]'
  const failureView = '.failure-full, .failure-compact, .picture-failed'
  const rawValue = /(?<![a-z])(undefined|null|NaN)(?![a-z])|Invalid Date|\[object \w+\]/
  const media = 'img, svg, canvas, video, iframe, input, textarea'

  const content = document.querySelector('section.page:not([inert]) > main')
  // Not opacity: a spinner that fades in late is loading all the same.
  const shown = [...document.body.querySelectorAll('*')].filter((element) =>
    element.checkVisibility({ visibilityProperty: true }),
  )

  function ownText(element: Element) {
    const isField = element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement
    if (isField) return `${element.value} ${element.placeholder}`.trim()
    const texts = [...element.childNodes].filter((node) => node instanceof Text)
    return texts
      .map((node) => node.data)
      .join('')
      .trim()
  }

  const spokenText = (element: Element) =>
    [ownText(element), element.ariaLabel, element.getAttribute('alt')].filter(Boolean).join(' ')

  function describe(element: Element) {
    const selector = [element.parentElement?.parentElement, element.parentElement, element]
      .map((part) => part && [part.localName, ...[...part.classList].slice(0, 2)].join('.'))
      .join(' > ')
    const text = (spokenText(element) || element.textContent).trim().slice(0, 60)
    return text ? `${selector} "${text}"` : selector
  }

  function isInView(element: Element) {
    const { top, bottom, left, right, width, height } = element.getBoundingClientRect()
    const hasSize = width > 0 && height > 0
    return hasSize && bottom > 0 && top < innerHeight && right > 0 && left < innerWidth
  }

  /** A strip that scrolls sideways, or a box that clips on purpose; not the page's own scroller. */
  function clipsSideways(element: Element) {
    const { overflowX, overflowY } = getComputedStyle(element)
    const isPageScroller = /auto|scroll/.test(overflowY) && element.clientHeight > innerHeight / 2
    return overflowX !== 'visible' && !isPageScroller
  }

  function sticksOut(element: Element) {
    const { left, right, width } = element.getBoundingClientRect()
    if (width === 0 || (left > -1 && right < screen.width + 1)) return false
    // A spinner's box grows as it turns.
    if (element.closest('.van-loading__spinner')) return false
    const frame = element.closest('section.page') ?? document.body
    for (let box = element.parentElement; box && box !== frame; box = box.parentElement) {
      if (clipsSideways(box)) return false
    }
    return true
  }

  const outermost = (elements: Element[]) =>
    elements.filter((inner) => !elements.some((outer) => outer !== inner && outer.contains(inner)))

  const isLoading = (element: Element) =>
    element.matches(loading) &&
    isInView(element) &&
    !runningJobs.includes(element.textContent.trim())

  const isContent = (element: Element) =>
    content?.contains(element) &&
    !element.closest('.nav-bar') &&
    (ownText(element) || element.matches(media)) &&
    element.checkVisibility({ opacityProperty: true }) &&
    isInView(element)

  return {
    fingerprint: `${shown.length} ${document.body.textContent.length}`,
    isAnimating: document
      .getAnimations()
      .some((it) => it.playState === 'running' && it.effect?.getTiming().iterations !== Infinity),
    loading: outermost(shown.filter(isLoading)).map(describe),
    failureViews: shown.filter((it) => it.matches(failureView)).map(describe),
    isBlank: !shown.some(isContent),
    rawValues: shown.filter((it) => rawValue.test(spokenText(it))).map(describe),
    tooWide: outermost(shown.filter(sticksOut)).map(describe),
    smallFields: shown
      .filter(
        (it) => it.matches('input, textarea') && parseFloat(getComputedStyle(it).fontSize) < 16,
      )
      .map(describe),
  }
}

/** Runs in the browser. Gives how many pixels the top page can scroll. */
export function scrollRange(): number {
  const ranges = [...document.querySelectorAll('section.page:not([inert]) *')]
    .filter((element) => element.clientHeight > innerHeight / 2)
    .filter((element) => /auto|scroll/.test(getComputedStyle(element).overflowY))
    .map((element) => element.scrollHeight - element.clientHeight)
  return Math.max(0, ...ranges)
}
