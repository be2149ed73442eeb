/**
 * An older question may lack its list, its print settings or some of these: it then has those of a
 * new one.
 */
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

function fillIn<Part extends object>(part: Part, defaults: Part) {
  for (const name of Object.keys(defaults) as Array<keyof Part>) part[name] ??= defaults[name]
}
