import { apiClient } from '@/api/apiClient'

/** A field of the form that a tool asks the teacher to fill in. */
export interface AgentFormField {
  /** 'radio', 'checkbox', 'input' or 'upload'; the app shows nothing for others. */
  type?: string | null
  title?: string | null
  /** Any true value: the field must be filled in. */
  $required?: unknown
  options?: Array<{ label: string; value?: string | number | null }> | null
  /** The placeholder. */
  info?: string | null
  props?: {
    /** 'textarea' for a long text. */
    type?: string | null
    /** 'img' or 'file'. */
    uploadType?: string | null
  } | null
}

export interface UploadedDocument {
  name: string
  url: string
  fileType: 'file'
  /** Its place in the list when it was added, counted from 0. */
  index: number
}

export interface AgentFormAnswer {
  type: AgentFormField['type']
  title: AgentFormField['title']
  isRequired: unknown
  /** The typed text, or the labels of what was chosen. */
  content: string
  fileList: Array<UploadedDocument | { imgUrl: string }>
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/agent/teaching/create/form/:id': {
      again: 'adds'
      body: { agentId: string; form: AgentFormAnswer[] }
      /** The id of the new chat. */
      reply: string | null
    }
  }
}

/** Begins a chat with the tool, and returns its id. */
export async function createChat(agentId: string, form: AgentFormAnswer[]): Promise<string> {
  const body = { agentId, form }
  const id = await apiClient.post('/user/agent/teaching/create/form/:id', { id: agentId }, body, {
    ifLost: 'chat',
  })
  if (!id) throw new Error('The chat has no id')
  return id
}
