/*
 * Pairs a homework with a second one in which the pupils revise their essays. The link is stored
 * only on the second, as details.firstDraftId, and is looked up from there in both directions. A
 * second draft can't get a further one.
 */
import { Refusal } from '@service/core/http/refusal'
import { route } from '@service/school/route'
import { findPupil } from '@service/school/works/intake'
import { essayHomework } from './homework'
import { essayIntake } from './intake'
import { firstDraftOf, secondDraftOf } from './secondDrafts'

const second = '/user/homework/second'

export const secondDraftRoutes = [
  route('POST', `${second}/getHomeworkType/:homeworkId`, (call) => {
    const homework = essayHomework.find(call, call.params.homeworkId)
    const first = firstDraftOf(call.state, homework)
    // The relation is the counterpart in either direction; second tells which of the two was asked
    // about.
    const other = first ?? secondDraftOf(call.state, homework)
    return { second: Boolean(first), relationId: other?.id ?? null }
  }),

  /** Asked again, it returns the same homework. */
  route('POST', `${second}/createHomework/:homeworkId`, (call) => {
    const first = essayHomework.find(call, call.params.homeworkId)
    if (firstDraftOf(call.state, first)) throw new Refusal(400, '修改稿不能再创建二稿')
    const existing = secondDraftOf(call.state, first)
    if (existing) return existing.id
    // Cloned so that the drafts share no settings or details. Only the fields named here are
    // carried over, so a deadline or publish time is not.
    const { classId, creatorId, name, settings, details } = structuredClone(first)
    const created = essayHomework.add(call, {
      classId,
      creatorId,
      name: `${name}-二稿`,
      settings,
      details: { ...details, firstDraftId: first.id },
    })
    return created.id
  }),

  route('POST', `${second}/hasSubmitFirstHomework/:homeworkId`, (call) => {
    const homework = essayHomework.find(call, call.params.homeworkId)
    const pupil = findPupil(call, homework, call.body.studentId)
    // Only a missing first draft gives false. With no obstacle, or one for another reason, the
    // answer is true.
    return essayIntake.obstacle?.(call.state, homework, pupil)?.reason !== 'noFirstDraft'
  }),
]
