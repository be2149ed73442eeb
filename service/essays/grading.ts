/*
 * Grades essays with made-up results. `startGrading` clears the old results and hands the essays
 * to `gradeInTurn`, which calls `finish` for each with its position. `finish` settles what the
 * essay says and derives the result and the outline from it.
 */
import type { Service } from '../server'
import type { State } from '../state'
import { gradeInTurn } from '../works/grading'
import { setOutline } from './outline'
import type { StoredEssay } from './records'
import { resultOf } from './result'
import type { Standard } from './standard'
import { inventWriting } from './written'

export function startGrading(service: Service, essays: StoredEssay[], standard: Standard) {
  // All old results go before the first essay is graded, so none that is still waiting shows a
  // result for an earlier standard.
  for (const essay of essays) delete essay.correctResult
  gradeInTurn(service, essays, {
    name: '作文',
    grade: (essay, position) => finish(service.state, essay, standard, position),
    resultPage: ({ id, batchId }) => `/pages/zw/index?id=${id}&batchId=${batchId}`,
  })
}

/** `position`: its place among the essays that are graded together. */
export function finish(
  state: Pick<State, 'storage'>,
  essay: StoredEssay,
  standard: Standard,
  position: number,
) {
  essay.status = 'Corrected'
  // Invented once and then kept: grading again judges the same text, even with another standard or
  // position.
  essay.writing ??= inventWriting(essay.answer.zwType, standard, position)
  essay.correctResult = {
    ...resultOf(essay.writing, standard),
    userImgAnswerList: essay.answer.userImgAnswerList,
  }
  setOutline(state, essay, essay.writing.idea)
}
