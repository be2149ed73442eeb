/** Opens a page of the app by its address. */
export const openButton = (label: string, address: string) =>
  `<button type="button" onclick="parent.postMessage({ navigateTo: '${address}' }, '*')">${label}</button>`
