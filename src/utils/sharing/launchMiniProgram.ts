/*
 * Resolves without a value whether WeChat was launched, is not among the share services or the
 * lookup failed, so a caller cannot tell which.
 */
import { toast } from '@/platform/dialogs'
import { MiniProgramVersion, shareServices } from '@/platform/shareServices'

export async function launchMiniProgram(
  id: string,
  path: string,
  type: number = MiniProgramVersion.released,
): Promise<void> {
  try {
    const weixin = (await shareServices()).find((service) => service.id === 'weixin')
    if (weixin) weixin.launchMiniProgram({ id, path, type })
    else toast('请安装微信客户端')
  } catch (error) {
    console.error('分享服务获取失败', error)
  }
}
