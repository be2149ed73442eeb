import { deviceInfo } from './runtime'

export const MiniProgramVersion = { released: 0, test: 1, trial: 2 } as const

export interface MiniProgram {
  id: string
  /** Page and query inside the mini program. */
  path: string
  /** A `MiniProgramVersion`. */
  type: number
}

/** How a page of a mini program looks in a chat. */
export interface MiniProgramCard {
  title: string
  imageUrl: string
  miniProgram: MiniProgram & {
    /** Fallback for clients that cannot open mini programs. */
    webUrl: string
  }
}

export interface ShareService {
  id: string
  launchMiniProgram(program: MiniProgram): void
  /** Lets the teacher choose a chat; resolves to whether the card was sent. */
  shareCard(card: MiniProgramCard): Promise<boolean>
}

/**
 * The installed apps that can be shared to; 'weixin' only where WeChat is installed. A browser has
 * none; in development WeChat is simulated (see simulation/).
 */
export async function shareServices(): Promise<ShareService[]> {
  if (!deviceInfo().wechatInstalled) return []
  return [(await import('./simulation/apps')).weixin]
}
