import type { WritingIdea } from '@/api/essays/essayResult'
import { pictures } from '@service/core/pictures/background'
import type { State } from '@service/state'
import { keepPicture } from '@service/school/works/pages'
import type { StoredEssay } from './records'

/** Keeps an outline with a new picture of it, which is drawn when somebody looks at it. */
export function setOutline(state: Pick<State, 'storage'>, essay: StoredEssay, idea: WritingIdea) {
  essay.idea = idea
  essay.correctResult!.writingIdeaImg = keepPicture(state, 'png', () => pictures.drawOutline(idea))
}
