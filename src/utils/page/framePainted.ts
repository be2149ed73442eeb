/** Resolves when the next frame is on the screen: what follows no longer keeps it from there. */
export const framePainted = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve))
  })
