import { apiClient } from './apiClient'

/** The versions of an essay that can be polished anew. */
export type RePolishType = 'Base' | 'Polish' | 'Model'

/** How things stand with polishing one essay under the teacher's own requirement. */
export interface PolishEntry {
  /** What the essay has a polished version of. */
  availableTypes?: RePolishType[] | null
  taskId?: string | null
  /** The service is still writing. */
  generating?: boolean
}

const custom = '/user/record/polish/custom'

export const getPolishEntry = (answerId: string) =>
  apiClient.post<PolishEntry>(`${custom}/entry/${answerId}`)
