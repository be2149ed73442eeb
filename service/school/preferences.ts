import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { teachers, type TeacherContext } from './teachers'

/**
 * A record of preferences that each teacher has. It is complete before she changes anything, and is
 * always saved as a whole, with the fields that this service doesn't know.
 */
export function definePreferences<T extends object>(defaults: T) {
  const saved = defineTable<{ teacherId: string; record: T }>({
    belongsTo: { teacherId: teachers },
  })
  return {
    of: (state: State, teacherId: string): T => saved(state).get(teacherId)?.record ?? defaults,

    save({ state, teacher }: TeacherContext, sent: Partial<Record<keyof T, unknown>>) {
      const record = { ...defaults, ...sent } as T
      saved(state).set(teacher.id, { teacherId: teacher.id, record })
    },
  }
}
