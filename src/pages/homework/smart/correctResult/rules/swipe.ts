/** 1: a finger has moved left, to the next pupil. -1: to the previous. 0: it did something else. */
export function swipeStep(dx: number, dy: number): 1 | -1 | 0 {
  if (Math.abs(dx) < 60 || Math.abs(dx) < 1.4 * Math.abs(dy)) return 0
  return dx < 0 ? 1 : -1
}
