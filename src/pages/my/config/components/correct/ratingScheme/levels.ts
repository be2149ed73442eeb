import type { ScoreLevel } from '@/api/preferences/scoreLevels'

/*
 * The levels of a rating scheme, the highest first. They touch: a level begins where the one below it
 * ends. All bounds are in percent of the full score.
 */

export const maxLevels = 12
export const maxNameLength = 4

/** A percentage of the full score in points. */
export const pointsAt = (percent: number, fullScore: number) =>
  // Multiplied first, so that 57 % of 100 stays 57.
  Math.floor((fullScore * percent) / 100)

/** Moves the boundary between a level and the one below it. */
export function moveBoundary(levels: ScoreLevel[], index: number, percent: number) {
  levels[index].min = percent
  levels[index + 1].max = percent
}

/** Removes a middle level; the one above it takes over its range. */
export function removeLevel(levels: ScoreLevel[], index: number) {
  levels[index - 1].min = levels[index + 1].max
  levels.splice(index, 1)
}

/** Inserts a level above the lowest one. */
export function addLevel(levels: ScoreLevel[], level: ScoreLevel) {
  levels.at(-1)!.max = level.min
  levels.at(-2)!.min = level.max
  levels.splice(-1, 0, level)
}

export const isReasonable = (levels: ScoreLevel[]) =>
  levels.length >= 2 &&
  levels.every(({ min, max }, index) => {
    const next = levels.at(index + 1)
    return max > min && (!next || min === next.max)
  })

export const namesOf = (levels: ScoreLevel[]) => levels.map(({ name }) => name)

/** What is wrong with a new level's name; undefined if it is fine. */
export function nameProblem(name: string) {
  if (!name) return '评级项名称不能为空'
  if ([...name].length > maxNameLength) return `评级项名称不能超过${maxNameLength}个字符`
  return undefined
}

/** What is wrong with the lower bound of a new level. A missing upper bound is 0. */
export function minProblem({ min, max }: Omit<ScoreLevel, 'name'>) {
  const isFine = min > 0 && (max === 0 || min < max)
  return isFine ? undefined : '分数达标比例区间最小值不合理'
}

/** What is wrong with the upper bound of a new level, which must leave room for the next one. */
export function maxProblem({ min, max }: Omit<ScoreLevel, 'name'>, levels: ScoreLevel[]) {
  const isFine = max > 0 && max < levels.at(-2)!.max && max > min
  return isFine ? undefined : '分数达标比例区间最大值不合理'
}
