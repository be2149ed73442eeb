/** Points go from -100 to 100, with decimals; anything else that was typed counts as 0. */
export function clampPoints(value: unknown): number {
  const points = value === null || value === '' ? 0 : Number(value)
  return Number.isFinite(points) ? Math.min(100, Math.max(-100, points)) : 0
}
