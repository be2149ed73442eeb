/** How a subject's scores become levels, as the teacher sets it. */
export interface LevelForm {
  fullScore: number
  /** The level of a full score. */
  fullLabel: string
  /** From the highest down; each reaches up to the one before it. */
  levels: Array<{ label: string; minScore: number }>
}

export const defaultLevels = (): LevelForm['levels'] => [
  { label: 'A', minScore: 90 },
  { label: 'B', minScore: 80 },
  { label: 'C', minScore: 70 },
  { label: 'D', minScore: 60 },
  { label: 'E', minScore: 0 },
]

export const defaultStandard = (): LevelForm => ({
  fullScore: 100,
  fullLabel: '满分',
  levels: defaultLevels(),
})

/** After a removal, the new letter may repeat one that is there. */
export function addLevel({ levels }: LevelForm) {
  const label = String.fromCharCode('A'.charCodeAt(0) + levels.length)
  levels.push({ label, minScore: Math.max(0, (levels.at(-1)?.minScore ?? 0) - 10) })
}
