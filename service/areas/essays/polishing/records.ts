import type { GenerationStatus, PolishPreset, RePolishType } from '@/api/essays/customPolish'
import type { StructuredText } from '@/api/essays/essayResult'
import { defineTable } from '@service/core/tables'
import { teachers } from '@service/school/teachers'

/** The custom polishing of one essay. */
export interface Polishing {
  /** The latest last. */
  tasks: StoredTask[]
  /** The revision that is an official version now, and what it has replaced. */
  adopted: Partial<Record<RePolishType, Adoption>>
}

export interface StoredTask {
  id: string
  requestKey: string
  types: RePolishType[]
  require: string
  revisions: Revision[]
}

export interface Revision {
  id: string
  type: RePolishType
  status: GenerationStatus
  errorMsg?: string
  require: string
  previousRequire: string
  /** What it starts from: the official version, or an earlier revision. */
  base: string
  /** The official version at that time. */
  official: string
  content: string
}

interface Adoption {
  revisionId: string
  replaced: { text: string; parts?: StructuredText | null }
}

export const newPolishing = (): Polishing => ({ tasks: [], adopted: {} })

/** The polishing requirements that a teacher has saved for reuse. */
export const polishPresets = defineTable<PolishPreset & { teacherId: string }>({
  belongsTo: { teacherId: teachers },
})
