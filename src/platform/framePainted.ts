/** Resolves after the next frame is painted, so that the work that follows cannot delay it. */
export const framePainted = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve))
  })
