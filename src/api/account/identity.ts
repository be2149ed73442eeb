import { apiClient } from '@/api/apiClient'

/** What the teacher teaches: decides which tiles, filters and presets the app offers. */
export interface Identity {
  /** Such as 'PRIMARY', 'KINDERGARTEN' or 'VOCATIONAL'. */
  stage: string
  /** Such as 'Chinese', 'English' or 'Other'. */
  subject: string
  /** Defaults to 'TEACHER'. */
  role?: 'TEACHER' | 'PARENT'
}

/** A stage or a subject to choose. */
export interface IdentityOption {
  value: string
  label: string | null
  icon?: string | null
}

declare module '@/api/calls' {
  interface Calls {
    /** Code 1002: no identity has been saved. */
    'GET /user/auth/identify/info': { reply: Partial<Identity> | null }
    'POST /user/auth/identify/save': { again: 'same'; body: Identity }
    'GET /user/auth/identify/stages': { reply: IdentityOption[] }
    'GET /user/auth/identify/subjects/:stage': { reply: IdentityOption[] }
  }
}

export const getIdentity = () => apiClient.get('/user/auth/identify/info')

export const saveIdentity = (identity: Identity) =>
  apiClient.post('/user/auth/identify/save', identity)

export const getStages = () => apiClient.get('/user/auth/identify/stages')

export const getSubjects = (stage: string) =>
  apiClient.get('/user/auth/identify/subjects/:stage', { stage })
