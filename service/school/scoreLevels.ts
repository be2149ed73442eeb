import type { ScoreAndLevel } from '@/api/essays/essayEdits'
import type { ScoreLevelScheme } from '@/api/preferences/scoreLevels'
import { definePreferences } from './preferences'

/** From the best level down, each with its lowest percentage. */
const scheme = (
  schemeName: string,
  sort: number,
  levels: Array<[name: string, min: number]>,
): ScoreLevelScheme => ({
  schemeName,
  sort,
  items: levels.map(([name, min], index) => ({ name, min, max: levels[index - 1]?.[1] ?? 100 })),
})

const words = scheme('五级评语', 0, [
  ['优秀', 90],
  ['良好', 80],
  ['中等', 70],
  ['合格', 60],
  ['待提高', 0],
])
const letters = scheme('字母等级', 1, [
  ['A+', 95],
  ['A', 85],
  ['B', 70],
  ['C', 60],
  ['D', 0],
])
const stars = scheme('三星鼓励', 2, [
  ['三颗星', 85],
  ['两颗星', 60],
  ['一颗星', 0],
])

/** Schemes to start from. */
export const presetSchemes = [words, letters, stars]

export const scoreSchemes = definePreferences(words)
export const schemeOf = scoreSchemes.of

export function rate({ items }: ScoreLevelScheme, score: number, fullScore: number): ScoreAndLevel {
  const percent = (score / fullScore) * 100
  const level = items.find(({ min }) => percent >= min) ?? items.at(-1)!
  return { score, scoreLevel: level.name }
}

/** The score in the middle of a level; none when the scheme has no such level. */
export function scoreOf({ items }: ScoreLevelScheme, name: string, fullScore: number) {
  const level = items.find((item) => item.name === name)
  if (!level) return undefined
  const score = Math.round((fullScore * (level.min + level.max)) / 20) / 10
  return { score, scoreLevel: name }
}
