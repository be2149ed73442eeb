import type { WritingIdea } from '@/api/essays/essayResult'
import type { State } from '@service/core/state'
import { addLazyPicture } from '@service/school/works/pages'
import { essayDrawing } from './drawing'
import type { StoredEssay } from './records'

/** Stores an outline and its picture, which is drawn at the first request. */
export function setOutline(state: State, essay: StoredEssay, idea: WritingIdea) {
  essay.idea = idea
  essay.correctResult!.writingIdeaImg = addLazyPicture(state, 'png', () =>
    essayDrawing.drawOutline(idea),
  )
}
