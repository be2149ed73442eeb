import { allHomework, type Homework } from '@service/school/homework/homework'
import type { State } from '@service/core/state'
import { essayHomework, type EssayDetails } from './homework'
import type { Writing } from './writing'

/** The homework whose essays the pupils revise in this one. None: it is a first draft itself. */
export const firstDraftOf = (state: State, { details }: Homework<EssayDetails>) =>
  allHomework(state).get(details.firstDraftId) as Homework<EssayDetails> | undefined

export const secondDraftOf = (state: State, { id }: Homework<EssayDetails>) =>
  (allHomework(state).all() as Array<Homework<EssayDetails>>).find(
    ({ kind, details }) => kind === essayHomework.name && details.firstDraftId === id,
  )

/** What a pupil hands in as the second draft: the first one without its mistakes. */
export function revised(first: Writing): Writing {
  const mistakes = first.text.match(/\{/g)?.length ?? 0
  return {
    ...first,
    text: first.text.replace(/\{[^|}]*\|([^|}]*)/g, '{$1|$1'),
    share: Math.min(1, first.share + 0.05),
    comments: first.comments.map((comment) => `与原稿相比，改好了${mistakes}处。${comment}`),
    errors: [],
  }
}
