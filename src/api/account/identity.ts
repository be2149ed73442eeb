import { apiClient } from '@/api/apiClient'

/** What the teacher teaches: decides which tiles, filters and presets the app offers. */
export interface Identity {
  /** Such as 'PRIMARY', 'KINDERGARTEN' or 'VOCATIONAL'. */
  stage: string
  /** Such as 'Chinese', 'English' or 'Other'. */
  subject: string
  /** None counts as 'TEACHER'. */
  role?: 'TEACHER' | 'PARENT'
}

export interface StageOption {
  value: string
  label: string
  icon: string
}

export interface SubjectOption {
  value: string
  label: string
}

/** Code 1002: the service holds none. */
export const getIdentity = () => apiClient.get<Partial<Identity> | null>('/user/auth/identify/info')

export const saveIdentity = (identity: Identity) =>
  apiClient.post('/user/auth/identify/save', identity)

export const getStages = () => apiClient.get<StageOption[]>('/user/auth/identify/stages')

export const getSubjects = (stage: string) =>
  apiClient.get<SubjectOption[]>(`/user/auth/identify/subjects/${stage}`)
