import { closeTopLayer } from './pages/backButton'

/** Keyboard support: Escape closes the top layer, and the focus stays inside an open dialog. */
export function installKeyboardSupport() {
  let visited: HTMLElement[] = []

  window.addEventListener('focusin', (event) => {
    const target = event.target as HTMLElement
    const dialog = [...document.querySelectorAll<HTMLElement>('[aria-modal=true]')]
      .filter(isWithinReach)
      .at(-1)
    if (dialog && !dialog.contains(target)) return dialog.focus()
    visited = [...visited.filter((element) => element.isConnected && element !== target), target]
  })

  window.addEventListener('keydown', (event) => {
    if (event.key === 'Escape' && !isForInputMethod(event)) closeTopLayer()
    if (event.key !== 'Tab' || document.activeElement !== document.body) return
    const last = visited.findLast(isWithinReach)
    if (!last || last === visited.at(-1)) return
    // The focused element has closed: return the focus to the one that had it before.
    event.preventDefault()
    last.focus()
  })
}

/**
 * While Chinese is being typed, Enter and Escape belong to the input method. In Safari the typing has
 * already ended when the key arrives; only its code tells.
 */
export const isForInputMethod = ({ isComposing, keyCode }: KeyboardEvent) =>
  isComposing || keyCode === 229

const isWithinReach = (element: HTMLElement) =>
  element.getClientRects().length > 0 && !element.closest('[inert]')
