import type { StudentRecord } from '@/api/classes/pupils'

/** A pupil who was on the class list, and one of the same name who has just been added. */
export interface Double {
  old: StudentRecord
  added: StudentRecord
}

/** `known`: the ids of those who were on the list before. */
export function findDoubles(pupils: StudentRecord[], known: Set<string>) {
  const before = pupils.filter(({ id }) => known.has(String(id)))
  const doubles = pupils
    .filter(({ id }) => !known.has(String(id)))
    .flatMap((added) =>
      before.filter((old) => nameOf(old) === nameOf(added)).map((old) => ({ old, added })),
    )
  const same = doubles.filter(
    (double) =>
      (double.old.studentNo && double.old.studentNo === double.added.studentNo) ||
      // One alone may be a new namesake.
      (doubles.length > 1 && doubles.filter((other) => overlap(double, other)).length === 1),
  )
  /** Namesakes: each of these may be the same pupil or another. */
  const unclear = doubles.filter((double) => !same.some((other) => overlap(double, other)))
  return { same, unclear }
}

export const overlap = (one: Double, other: Double) =>
  one.old === other.old || one.added === other.added

const nameOf = ({ name }: StudentRecord) => name?.replace(/\s/g, '')
