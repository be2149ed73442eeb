import { fillIn } from '@/api/words/fillIn'

/** An older question may lack its list or some of its print settings: it has those of a new one. */
export function completeQuestion<Question extends { config: object }>(
  stored: Question,
  created: Question,
): Question {
  // An empty reply is not a question, and must not look like one.
  if (Object.keys(stored).length === 0) throw new Error('The reply has no question')
  fillIn(stored, created)
  fillIn(stored.config, created.config)
  return stored
}
