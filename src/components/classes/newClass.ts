import type { ClassRecord } from '@/api/classes/classes'

export interface CreatedClass {
  /** The service may leave it out. */
  id?: string | number
  /** What the teacher typed, else the grade with the class number. */
  name: string
}

/** Finds a class that was just created in the list loaded since. `before` is the earlier list. */
export function findNewClass(
  classes: ClassRecord[],
  before: ClassRecord[],
  { id, name }: CreatedClass,
): ClassRecord | undefined {
  const known = new Set(before.map((other) => String(other.id)))
  const added = classes.filter((other) => !known.has(String(other.id)))
  return (
    classes.find((other) => id !== undefined && String(other.id) === String(id)) ??
    added.find((other) => other.name === name) ??
    added[0]
  )
}
