/*
 * Lists a teacher's past chats page by page and deletes single ones, through calls whose types are
 * declared here.
 */
import { apiClient } from '@/api/apiClient'
import type { PageRequest, PageResult } from '@/api/paging'

/** A conversation with an AI tool. */
export interface ChatHistoryItem {
  id: string
  title?: string | null
  firstMsg?: string | null
  createTime?: string | null
  /** 1: the tool is a web page. */
  agentType?: number | null
  isCompatible?: boolean | null
  htmlUrl?: string | null
  /** The tool's name. */
  name?: string | null
}

export interface ChatSearch extends PageRequest {
  title: string
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/agent/teaching/chat/page': {
      /**
       * A read despite being a POST: the body only carries the search and the page wanted.
       */
      again: 'reads'
      body: ChatSearch
      reply: PageResult<ChatHistoryItem>
    }
    'POST /user/agent/teaching/delete/:id': { again: 'same' }
  }
}

export const getChats = (search: ChatSearch) =>
  apiClient.post('/user/agent/teaching/chat/page', search)

/**
 * The undefined holds the body's place, so that the options are not sent as the body.
 */
export const deleteChat = (id: string) =>
  apiClient.post('/user/agent/teaching/delete/:id', { id }, undefined, { ifLost: 'reload' })
