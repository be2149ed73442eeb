import type { State } from '@service/state'
import { gradeInTurn, type Grader, type Grading } from '@service/school/works/grading'
import { markPages } from './gradedPages'
import { setOutline } from './outline'
import { inventWriting } from './inventWriting'
import { newPolishing } from './polishing/tasks'
import type { StoredEssay } from './records'
import { resultOf } from './result'
import type { Standard } from './standard'

export function startGrading(
  service: Grading,
  essays: StoredEssay[],
  standard: Standard,
  timePerEssay?: number,
) {
  const grader: Grader<StoredEssay> = {
    name: '作文',
    grade: (essay, position) => finish(service.state, essay, standard, position),
    resultPage: ({ id, batchId }) => `/pages/zw/index?id=${id}&batchId=${batchId}`,
  }
  gradeInTurn(service, essays, grader, timePerEssay)
}

/** `position`: its place among the essays that are graded together. */
export function finish(
  state: Pick<State, 'storage'>,
  essay: StoredEssay,
  standard: Standard,
  position: number,
) {
  essay.status = 'Corrected'
  essay.writing ??= inventWriting(essay.answer.zwType, standard, position)
  essay.correctResult = resultOf(essay.writing, standard)
  essay.polishing = newPolishing()
  setOutline(state, essay, essay.writing.idea)
  markPages(state, essay)
}
