/*
 * Offers the stages and subjects a teacher can choose from, and stores the choice on the teacher.
 * The list of subjects and the check on saving share one function, so what is offered and what is
 * accepted cannot drift apart.
 */
import { openRoute, Refusal, route } from './http/router'
import { subjects } from './dictionaries'
import { text } from './values'

const stages = [
  { value: 'KINDERGARTEN', label: '幼儿园' },
  { value: 'PRIMARY', label: '小学' },
  { value: 'MIDDLE', label: '初中' },
  { value: 'HIGH', label: '高中' },
  { value: 'VOCATIONAL', label: '大学' },
]

const other = { value: 'Other', label: '其他' }
/**
 * These subjects are left out of a stage's list. A stage needs an entry here to have the general
 * subjects at all: without one its list is empty, and saving it is refused.
 */
const notTaught: Record<string, string[]> = {
  PRIMARY: ['Physics', 'Chemistry', 'Biology', 'Geography', 'History', 'Politics'],
  MIDDLE: ['Politics', 'Science'],
  HIGH: ['Ethics', 'Science'],
}

function subjectsOf(stage: string) {
  if (stage === 'KINDERGARTEN') return [{ value: 'Kindergarten', label: '幼儿园' }]
  if (stage === 'VOCATIONAL') return [{ value: 'University', label: '大学' }]
  const skipped = notTaught[stage]
  return skipped ? [...subjects.filter(({ value }) => !skipped.includes(value)), other] : []
}

// A teacher chooses an identity before she ever signs in, so the lists need no session.
export const identityRoutes = [
  openRoute('GET', '/user/auth/identify/stages', ({ origin }) =>
    stages.map((stage) => ({
      ...stage,
      icon: `${origin}/cdn/xcx/identity/${stage.value.toLowerCase()}.png`,
    })),
  ),

  openRoute('GET', '/user/auth/identify/subjects/:stage', ({ params }) => subjectsOf(params.stage)),

  route('GET', '/user/auth/identify/info', ({ teacher }) => {
    if (!teacher.identity) throw new Refusal(1002, '未设置身份')
    return teacher.identity
  }),

  route('POST', '/user/auth/identify/save', ({ teacher, body }) => {
    const stage = text(body.stage)
    const subject = text(body.subject)
    const role = text(body.role) || 'TEACHER'
    // The subject must belong to the chosen stage: HIGH with Science is refused, though MIDDLE
    // leaves out only Politics and Science. A refusal comes before the assignment, so the former
    // identity stays.
    const isTaught = subjectsOf(stage).some(({ value }) => value === subject)
    if (!isTaught || !['TEACHER', 'PARENT'].includes(role)) throw new Refusal(400, '身份信息不正确')
    teacher.identity = { stage, subject, role }
  }),
]
