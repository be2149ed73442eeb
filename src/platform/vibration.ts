/** Short and long vibrations, on phones that support them. */
export const vibrateShort = () => vibrate(15)
export const vibrateLong = () => vibrate(400)

function vibrate(duration: number): void {
  // Before the first tap on the page a browser refuses, and reports an error.
  if (navigator.userActivation?.hasBeenActive) navigator.vibrate?.(duration)
}
