let arrived: (() => void) | undefined

/** Moves in the browser's history without changing what is shown. */
export async function travel(steps: number) {
  await new Promise<void>((resolve) => {
    arrived = resolve
    move(steps)
    // A browser that has dropped its history never answers; the app must go on all the same.
    setTimeout(resolve, 1000)
  })
  arrived = undefined
}

/** Whether a `popstate` was the end of such a move, and none of the teacher's. */
export function endsTravel(): boolean {
  arrived?.()
  return Boolean(arrived)
}

function move(steps: number) {
  if (!('navigation' in window)) return history.go(steps)
  // Skips what web pages in frames have added, and stops at the ends of what the browser has kept.
  const { navigation } = window
  const entries = navigation.entries()
  const { index } = navigation.currentEntry!
  const target = Math.min(Math.max(0, index + steps), entries.length - 1)
  if (target === index) return arrived?.()
  const { committed, finished } = navigation.traverseTo(entries[target].key)
  committed?.catch(() => {})
  finished?.catch(() => {})
}
