/** A short vibration, on phones that support it. */
export function vibrateShort(): void {
  // Before the first tap on the page a browser refuses, and reports an error.
  if (navigator.userActivation?.hasBeenActive) navigator.vibrate?.(15)
}
