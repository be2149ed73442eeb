import { apiClient } from '@/api/apiClient'
import type { PupilPages } from './homework'

/** Essays, sheets of word exercises, and pages that are graded by AI. */
export type BatchType = 'ZW' | 'ZC' | 'SMART'

/** What became of one pupil's work. */
export interface BatchSubmitResult {
  /** The pupil's position in the request. Without one, it is that of the result in the reply. */
  index?: number | string | null
  success?: boolean
  /** Why it was refused. */
  errorMsg?: string | null
}

declare module '@/api/calls' {
  interface Calls {
    /** Only the list that belongs to the type is sent. */
    'POST /user/homework/submit/batch': {
      again: 'refused'
      body: {
        type: BatchType
        zwList?: PupilPages[]
        zcList?: PupilPages[]
        smartList?: PupilPages[]
      }
      reply: BatchSubmitResult[] | BatchSubmitResult | null
    }
  }
}

const listNames = { ZW: 'zwList', ZC: 'zcList', SMART: 'smartList' } as const

/** Hands in the works of several pupils. Some may be refused while the others are taken. */
export async function submitWorks(
  type: BatchType,
  works: PupilPages[],
): Promise<BatchSubmitResult[]> {
  const body = { type, [listNames[type]]: works }
  return [
    (await apiClient.post('/user/homework/submit/batch', body, { ifLost: null })) ?? [],
  ].flat()
}
