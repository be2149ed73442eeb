/*
 * Reads the English textbooks level by level: types, then the versions of a type, the volumes of a
 * version and the units of a volume. Each step needs an id from the one before. A null reply
 * becomes an empty list.
 */
import { apiClient } from '@/api/apiClient'
import { listOf } from './listOf'

/** A type, version, volume or unit of the English textbooks. */
export interface EnTextbookEntry {
  id: string
  name: string
  /** Only units have it. */
  wordCount?: number
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/textbook/english/list': { again: 'reads'; reply: EnTextbookEntry[] | null }
    'GET /user/zc/textbook/english/version/list': {
      query: { typeId: string }
      reply: EnTextbookEntry[] | null
    }
    'GET /user/zc/textbook/english/gradeVolume/list': {
      query: { versionId: string }
      reply: Array<{ volumeId: string; volumeName: string }> | null
    }
    'GET /user/zc/textbook/english/unit/list': {
      query: { volumeId: string }
      reply: EnTextbookEntry[] | null
    }
  }
}

/**
 * Keep the literal type: widened to `string`, the paths built from it would no longer match the
 * declared calls.
 */
const path = '/user/zc/textbook/english'

export const getEnTextbookTypes = async () => listOf(await apiClient.post(`${path}/list`))

export const getEnTextbookVersions = async (typeId: string) =>
  listOf(await apiClient.get(`${path}/version/list`, { params: { typeId } }))

/**
 * Volumes arrive under other field names, so `{ volumeId: '7', volumeName: 'A' }` becomes `{ id:
 * '7', name: 'A' }`, like the other levels.
 */
export const getEnTextbookVolumes = async (versionId: string): Promise<EnTextbookEntry[]> =>
  listOf(await apiClient.get(`${path}/gradeVolume/list`, { params: { versionId } })).map(
    ({ volumeId, volumeName }) => ({ id: volumeId, name: volumeName }),
  )

export const getEnTextbookUnits = async (volumeId: string) =>
  listOf(await apiClient.get(`${path}/unit/list`, { params: { volumeId } }))
