import { apiClient } from '@/api/apiClient'
import type { AgentFormField } from './forms'

/** An AI tool: a web page, or a form that begins a chat. */
export interface AgentItem {
  id?: string | null
  name?: string | null
  avatar?: string | null
  /** In points; none or 0: free of charge. */
  pointsCost?: number | null
  /** 1: a web page. */
  type?: number | null
  /** The first that is not empty is the tool's web page. */
  htmlUrl?: string | null
  url?: string | null
  webUrl?: string | null
  /** It runs in the app's web view. */
  isCompatible?: boolean | null
  /** The id for `recordAgentVisit`. */
  reserveId?: string | null
}

export interface AgentDetail extends AgentItem {
  /** Only a tool that is no web page has one. */
  form?: AgentFormField[] | null
}

export interface AgentCategory {
  name: string
  agentList?: AgentItem[] | null
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/agent/teaching/list': {
      again: 'reads'
      body: { name: string }
      reply: AgentCategory[] | null
    }
    'GET /user/agent/teaching/category/list': { reply: Array<{ name: string }> | null }
    'GET /user/agent/teaching/agent/detail/:id': { reply: AgentDetail | null }
    'GET /user/agent/teaching/agent/visit/:id': { again: 'same' }
  }
}

/** The tools whose names match; all of them for an empty text. */
export const getAgents = (name: string) => apiClient.post('/user/agent/teaching/list', { name })

export const getAgentCategories = () => apiClient.get('/user/agent/teaching/category/list')

export const getAgent = (id: string) =>
  apiClient.get('/user/agent/teaching/agent/detail/:id', { id })

export const recordAgentVisit = (reserveId: string) =>
  apiClient.get('/user/agent/teaching/agent/visit/:id', { id: reserveId })
