/** How a subject's scores become levels, as the teacher sets it. */
export interface LevelForm {
  fullScore: number
  /** The level of a full score. */
  fullLabel: string
  /** From the highest down; each reaches up to the one before it. */
  levels: Array<{ label: string; minScore: number }>
}

const percentages = { A: 90, B: 80, C: 70, D: 60, E: 0 }

export const defaultLevels = (fullScore = 100): LevelForm['levels'] =>
  Object.entries(percentages).map(([label, percentage]) => ({
    label,
    minScore: Math.round((percentage * fullScore) / 10) / 10,
  }))

export const defaultStandard = (): LevelForm => ({
  fullScore: 100,
  fullLabel: '满分',
  levels: defaultLevels(),
})

/** The usual levels go along, also where they still are those of 100 points: an empty field means 100. */
export function setFullScore(standard: LevelForm, fullScore: number) {
  const usual = [defaultLevels(standard.fullScore), defaultLevels()].map((it) => JSON.stringify(it))
  if (usual.includes(JSON.stringify(standard.levels)))
    standard.levels = defaultLevels(fullScore || 100)
  standard.fullScore = fullScore
}

/** After a removal, the new letter may repeat one that is there. */
export function addLevel({ levels }: LevelForm) {
  const label = String.fromCharCode('A'.charCodeAt(0) + levels.length)
  levels.push({ label, minScore: Math.max(0, (levels.at(-1)?.minScore ?? 0) - 10) })
}

/** Enough of it to notice a paper with another full score: 满分100分，90分起为A */
export const describeStandard = ({ fullScore, levels }: LevelForm) =>
  [`满分${fullScore}分`, ...levels.slice(0, 1).map((it) => `${it.minScore}分起为${it.label}`)].join(
    '，',
  )
