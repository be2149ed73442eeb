import { text } from '@service/core/http/fields'
import { route } from '@service/school/route'
import { findEssayHomework, scoreLevels } from './graded'

const path = '/user/homework/statistic'

/** How the essays of a homework spread over the levels of the teacher's rating scheme. */
export const statisticRoutes = [
  route('GET', `${path}/scoreChart/v2/:homeworkId`, (call) =>
    scoreLevels(call.state, findEssayHomework(call, call.params.homeworkId)).map(
      ({ name, members, percentage }) => ({ levelName: name, percentage, num: members.length }),
    ),
  ),

  route('GET', `${path}/scoreLevelNum/v2/:homeworkId`, (call) =>
    scoreLevels(call.state, findEssayHomework(call, call.params.homeworkId)).map(
      ({ name, members }) => ({ name, count: members.length }),
    ),
  ),

  route('POST', `${path}/scoreData/v2/:homeworkId`, (call) => {
    const levels = scoreLevels(call.state, findEssayHomework(call, call.params.homeworkId))
    const level = levels.find(({ name }) => name === text(call.body.level))
    // The real service sends null for a level without pupils.
    if (!level?.members.length) return { students: null }
    const students = level.members.map(({ pupil: { studentNo, name }, essay }) => ({
      studentNo,
      name,
      score: essay.correctResult!.userScore,
    }))
    return { students }
  }),
]
