import type { ScoreAndLevel } from '@/api/essays/essayEdits'
import type { ScoreLevelScheme } from '@/api/essays/essayResult'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { teachers } from './teachers'

const defaultScheme: ScoreLevelScheme = {
  schemeName: '优秀良好中等合格待提高',
  sort: 0,
  items: [
    { name: '优秀', min: 90, max: 100 },
    { name: '良好', min: 80, max: 90 },
    { name: '中等', min: 70, max: 80 },
    { name: '合格', min: 60, max: 70 },
    { name: '待提高', min: 0, max: 60 },
  ],
}

/** The schemes of teachers who don't use the default one, by the teacher's id. */
export const scoreSchemes = defineTable<{ teacherId: string; scheme: ScoreLevelScheme }>({
  belongsTo: { teacherId: teachers },
})

export const schemeOf = (state: State, teacherId: string) =>
  scoreSchemes(state).get(teacherId)?.scheme ?? defaultScheme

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
