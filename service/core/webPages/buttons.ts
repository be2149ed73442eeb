import { html } from './html'

/** Opens a page of the app by its address. */
export const openButton = (label: string, address: string) =>
  html`<button
    type="button"
    value="${address}"
    onclick="parent.postMessage({ navigateTo: value }, '*')"
  >
    ${label}
  </button>`
