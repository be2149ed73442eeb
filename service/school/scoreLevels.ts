import type { ScoreAndLevel } from '@/api/essays/essayEdits'
import type { ScoreLevelScheme } from '@/api/preferences/scoreLevels'
import { definePreferences } from './preferences'

const words: ScoreLevelScheme = {
  schemeName: '五级评语',
  sort: 0,
  items: [
    { name: '优秀', min: 90, max: 100 },
    { name: '良好', min: 80, max: 90 },
    { name: '中等', min: 70, max: 80 },
    { name: '合格', min: 60, max: 70 },
    { name: '待提高', min: 0, max: 60 },
  ],
}

const letters: ScoreLevelScheme = {
  schemeName: '字母等级',
  sort: 1,
  items: [
    { name: 'A+', min: 95, max: 100 },
    { name: 'A', min: 85, max: 95 },
    { name: 'B', min: 70, max: 85 },
    { name: 'C', min: 60, max: 70 },
    { name: 'D', min: 0, max: 60 },
  ],
}

const stars: ScoreLevelScheme = {
  schemeName: '三星鼓励',
  sort: 2,
  items: [
    { name: '三颗星', min: 85, max: 100 },
    { name: '两颗星', min: 60, max: 85 },
    { name: '一颗星', min: 0, max: 60 },
  ],
}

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
