/*
 * Looks up the 'weixin' share service, hands it the card and turns each outcome into a boolean. A
 * missing service and a thrown error both show a toast and give false, so callers need no catch of
 * their own.
 */
import { contentUrl, type ContentFile } from '@/config/contentFiles'
import { companionMiniProgramId, websiteUrl } from '@/config/settings'
import { toast } from '@/platform/dialogs'
import { MiniProgramVersion, shareServices } from '@/platform/shareServices'

export interface ShareCard {
  title: string
  path: string
  picture: ContentFile
}

/** Sends a page of the companion mini program to a WeChat chat. Resolves to whether it was sent. */
export async function shareMiniProgramCard(card: ShareCard): Promise<boolean> {
  try {
    const weixin = (await shareServices()).find((service) => service.id === 'weixin')
    if (!weixin) {
      toast('请安装微信客户端')
      return false
    }
    const isSent = await weixin.shareCard({
      title: card.title,
      imageUrl: contentUrl(card.picture),
      miniProgram: {
        id: companionMiniProgramId,
        path: card.path,
        type: MiniProgramVersion.released,
        webUrl: websiteUrl,
      },
    })
    // When the service answers false, no toast appears; the one in the catch block is for thrown
    // errors.
    if (isSent) toast('已分享至小程序')
    return isSent
  } catch (error) {
    console.error('分享失败', error)
    toast('分享失败，请稍后重试')
    return false
  }
}
