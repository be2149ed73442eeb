import { apiClient } from '@/api/apiClient'

/** A feature tile on a tab page, configured by the service. */
export interface KingKongItem {
  id?: string | null
  name?: string | null
  imageUrl?: string | null
  badgeText?: string | null
  /** Defaults to "#FF3B30". */
  badgeColor?: string | null
  /** Ascending; defaults to 0. */
  sort?: number | null
  /** One of the large entries of the grading block. */
  isBigTitle?: boolean | null
  /** The role and stages that see the tile; everybody when absent. */
  role?: string | null
  stage?: string[] | null
  /** "Native", "Webview", "Custom" or "MiniProgram"; the create-task popup ignores its letter case. */
  jumpType?: string | null
  /** "Native": a page of this app, and the values added to its query. */
  appNativeUrl?: string | null
  appNativeParams?: KingKongParam[] | null
  /** "popupRef" names a popup of the home page. */
  nativeParams?: KingKongParam[] | null
  nativeUrl?: string | null
  /** "Webview": an AI tool. */
  agentId?: string | null
  /** "Custom": a web page. */
  customUrl?: string | null
  /** "MiniProgram". */
  miniProgramOriginalId?: string | null
  miniProgramPath?: string | null
  miniProgramWithToken?: boolean | null
  miniProgramType?: number | null
}

export interface KingKongParam {
  key?: string | null
  value?: string | null
}

/** A named group of tiles. */
export interface KingKongCategory {
  name?: string | null
  /** Only "Manual" ones are shown. */
  categoryType?: string | null
  role?: string | null
  funcConfigItems?: KingKongItem[] | null
}

/** Some replies wrap the list in a record. */
export type KingKongReply = KingKongItem[] | { data?: KingKongItem[] | null } | null

/** A promotion on the home page. */
export interface Activity {
  id: string
  imgUrl: string
  /** The activity that its page shows. */
  activityId: string
}

type Subject = string | null | undefined

declare module '@/api/calls' {
  interface Calls {
    'GET /system/kingKong/homeTopTool': { query: { subject: Subject }; reply: KingKongReply }
    'GET /system/kingKong/xcxHomeConfig': { query: { subject: Subject }; reply: KingKongReply }
    'GET /system/kingKong/template/xcx': {
      query: { subject: Subject }
      reply: KingKongCategory[] | null
    }
    'GET /system/kingKong/classTool': { query: { subject: Subject }; reply: KingKongReply }
    'GET /system/kingKong/classPage': { query: { subject: Subject }; reply: KingKongItem[] | null }

    'GET /user/marketing/popups/showList': { reply: Activity[] }
    'GET /user/marketing/popups/showPatch': { reply: Activity[] }
  }
}

export const getHomeTopTools = (subject: Subject) =>
  apiClient.get('/system/kingKong/homeTopTool', { params: { subject } })

export const getHomeFunctions = (subject: Subject) =>
  apiClient.get('/system/kingKong/xcxHomeConfig', { params: { subject } })

export const getTemplateBlocks = (subject: Subject) =>
  apiClient.get('/system/kingKong/template/xcx', { params: { subject } })

export const getClassTools = (subject: Subject) =>
  apiClient.get('/system/kingKong/classTool', { params: { subject } })

/** The tiles of the class tab. */
export const getClassFunctions = (subject: Subject) =>
  apiClient.get('/system/kingKong/classPage', { params: { subject } })

export const getActivityPopups = () => apiClient.get('/user/marketing/popups/showList')

export const getActivityPatches = () => apiClient.get('/user/marketing/popups/showPatch')
