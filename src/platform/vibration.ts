/** A short buzz under the finger, on phones that can. */
export function vibrateShort(): void {
  // Before the first tap on the page a browser refuses, and reports an error.
  if (navigator.userActivation?.hasBeenActive) navigator.vibrate?.(15)
}
