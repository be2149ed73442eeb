import { toast } from '@/platform/dialogs'
import { deviceInfo } from '@/platform/runtime'
import { launchMiniProgram } from '@/utils/sharing/launchMiniProgram'

/** Opens a page of a WeChat mini program, or shows a toast when WeChat is not installed. */
export function openMiniProgram(id: string, path: string, type?: number): unknown {
  if (!deviceInfo().wechatInstalled) return toast('您当前未安装微信，暂不支持打开使用')
  return launchMiniProgram(id, path, type)
}
