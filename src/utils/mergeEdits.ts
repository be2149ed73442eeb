const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export const isSame = (one: unknown, other: unknown) =>
  JSON.stringify(one) === JSON.stringify(other)

/**
 * What the teacher has changed in a form, put into the record as it is now: a colleague may have
 * changed the rest since the form was opened. Where both have changed the same, hers holds.
 */
export function mergeEdits<T>(opened: T, edited: T, current: T): T {
  if (isSame(edited, opened)) return current
  if (isSame(current, opened)) return edited
  if (isRecord(opened) && isRecord(edited) && isRecord(current)) {
    // She has chosen another one: its fields belong together.
    if (['id', 'ruleCode'].some((field) => edited[field] !== opened[field])) return edited
    const keys = Object.keys({ ...current, ...edited })
    return Object.fromEntries(
      keys.map((key) => [key, mergeEdits(opened[key], edited[key], current[key])]),
    ) as T
  }
  if (Array.isArray(opened) && Array.isArray(edited) && Array.isArray(current)) {
    return mergeLists(opened, edited, current) as T
  }
  return edited
}

/** What tells the entries of a list apart: the first of these that an entry has, or else its content. */
const names =
  'studentId itemCode url ruleName name title textName word char start text question'.split(' ')
/** They only say where an entry stands, or are new at each load. */
const passing = ['id', 'key', 'sort']

/** The service may keep a text without the blanks around it. */
function nameOf(entry: unknown): string {
  if (typeof entry === 'string') return entry.trim()
  if (!isRecord(entry)) return JSON.stringify(entry)
  const name = names.find((field) => entry[field])
  if (name) return `${name}: ${String(entry[name]).trim()}`
  return JSON.stringify(Object.entries(entry).filter(([field]) => !passing.includes(field)))
}

function byName(list: unknown[]) {
  const entries = new Map<string, unknown>()
  for (const entry of list) {
    let name = nameOf(entry)
    while (entries.has(name)) name += '+'
    entries.set(name, entry)
  }
  return entries
}

const textsIn = (entry: Record<string, unknown>) =>
  Object.values(entry)
    .flat()
    .filter((value) => typeof value === 'string' && value.trim())

/** Whether only the title of an exercise, a comment or a text was corrected, and not all of it. */
const isRetitled = (opened: unknown, entry: unknown) =>
  isRecord(opened) &&
  isRecord(entry) &&
  ('title' in entry || 'question' in entry) &&
  textsIn(opened).some((text) => textsIn(entry).includes(text))

/** Entries keep the names that they had when the form was opened. */
function byFormerName(list: unknown[], opened: Map<string, unknown>) {
  const entries = byName(list)
  const missing = [...opened].filter(([name]) => !entries.has(name))
  return new Map(
    [...entries].map(([name, entry]) => {
      const place = missing.findIndex(([, former]) => isRetitled(former, entry))
      if (opened.has(name) || place < 0) return [name, entry]
      return [missing.splice(place, 1)[0][0], entry]
    }),
  )
}

/** Entries that she has deleted go, and those that a colleague has added stay. */
function mergeLists(...lists: [opened: unknown[], edited: unknown[], current: unknown[]]) {
  const opened = byName(lists[0])
  const [edited, current] = lists.slice(1).map((list) => byFormerName(list, opened))
  const isReordered = (list: typeof opened) =>
    !isSame(
      [...list.keys()].filter((name) => opened.has(name)),
      [...opened.keys()].filter((name) => list.has(name)),
    )
  const first = [edited, current].find(isReordered) ?? opened
  return [current, edited]
    .reduce(withAdded, [...first.keys()])
    .map((name) => mergeEdits(opened.get(name), edited.get(name), current.get(name)))
    .filter((entry) => entry !== undefined)
}

/** What only the list has follows the entry that it follows there. */
function withAdded(order: string[], list: Map<string, unknown>): string[] {
  let place = 0
  for (const name of list.keys()) {
    if (!order.includes(name)) order.splice(place, 0, name)
    place = order.indexOf(name) + 1
  }
  return order
}
