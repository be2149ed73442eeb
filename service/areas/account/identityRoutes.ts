/*
 * Offers the stages and subjects that make up a teacher's identity, and stores the chosen one on
 * the teacher. The stage table drives both sides: a stage either leaves some subjects out of the
 * common list, or has one fixed subject and offers no list. Saving checks against the same list
 * that the subjects route returns, so what is offered and what is accepted stay in step.
 */
import type { Identity, IdentityOption } from '@/api/account/identity'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { subjects } from '@service/school/dictionaries'
import { openRoute, route } from '@service/school/route'

/**
 * A stage needs onlySubject or notTaught, even if that is an empty array: with neither, its list
 * is empty and no subject can be saved for it.
 */
const stages = [
  { value: 'KINDERGARTEN', label: '幼儿园', onlySubject: 'Kindergarten' },
  {
    value: 'PRIMARY',
    label: '小学',
    notTaught: ['Physics', 'Chemistry', 'Biology', 'Geography', 'History', 'Politics'],
  },
  { value: 'MIDDLE', label: '初中', notTaught: ['Politics', 'Science'] },
  { value: 'HIGH', label: '高中', notTaught: ['Ethics', 'Science'] },
  { value: 'VOCATIONAL', label: '大学', onlySubject: 'University' },
]

const subjectsAndOther = [...subjects, { value: 'Other', label: '其他' }]

// Teachers choose an identity before they sign in, so the lists need no session.
export const identityRoutes = [
  openRoute('GET', '/user/auth/identify/stages', () =>
    stages.map(({ value, label }, index) => withIcon({ value, label }, index)),
  ),

  openRoute('GET', '/user/auth/identify/subjects/:stage', ({ params }) => subjectsOf(params.stage)),

  route('GET', '/user/auth/identify/info', ({ teacher }) => {
    if (!teacher.identity) throw new Refusal(1002, '未设置身份')
    return teacher.identity
  }),

  route('POST', '/user/auth/identify/save', ({ teacher, body }) => {
    const identity = { stage: text(body.stage), subject: text(body.subject) }
    const role = text(body.role) || 'TEACHER'
    // An unknown stage has no onlySubject and an empty subject list, so it is refused by the same
    // check.
    const onlySubject = stages.find(({ value }) => value === identity.stage)?.onlySubject
    const isKnown = onlySubject
      ? identity.subject === onlySubject
      : subjectsOf(identity.stage).some(({ value }) => value === identity.subject)
    if (!isKnown || !isRole(role)) throw new Refusal(400, '身份信息不正确')
    teacher.identity = { ...identity, role }
  }),
]

/** Empty for the stages in which a teacher has no subject to choose. */
function subjectsOf(stage: string): IdentityOption[] {
  const notTaught = stages.find(({ value }) => value === stage)?.notTaught
  if (!notTaught) return []
  // Icons are added before the filter, so a subject keeps its place in the full list and thus its
  // colour in all stages.
  return subjectsAndOther.map(withIcon).filter(({ value }) => !notTaught.includes(value))
}

function isRole(role: string): role is NonNullable<Identity['role']> {
  return role === 'TEACHER' || role === 'PARENT'
}

const colours = ['#0e7a64', '#2563eb', '#b45309', '#7c3aed', '#be185d']

/** The picture is the first character on a coloured tile. */
function withIcon(option: { value: string; label: string }, index: number): IdentityOption {
  // Colours repeat after the fifth: index 5 gives 5 % 5 = 0, the first one again.
  const colour = colours[index % colours.length]
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">
<rect width="48" height="48" rx="14" fill="${colour}" fill-opacity=".12"/>
<text x="24" y="32" font-size="23" font-weight="600" text-anchor="middle" font-family="sans-serif" fill="${colour}">${option.label[0]}</text></svg>`
  // Encoding is needed because a bare # from the colour would end the data and start a fragment.
  return { ...option, icon: `data:image/svg+xml,${encodeURIComponent(picture)}` }
}
