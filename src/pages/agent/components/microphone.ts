/*
 * Asks Android for the microphone and turns the reply into an answer for the tool, with a dialog
 * for the teacher when it is refused. Other platforms get a grant with the status 'system' at
 * once.
 */
import { askModal } from '@/platform/dialogs'
import { gotoAppPermissionSetting, requestPermission } from '@/platform/permissions'
import { deviceInfo } from '@/platform/runtime'

export interface MicrophoneAnswer {
  granted: boolean
  status: 'granted' | 'denied' | 'deniedForever' | 'system'
}

/** Android: requests the microphone for a tool. An iPhone does so itself when the tool listens. */
export async function requestMicrophone(): Promise<MicrophoneAnswer> {
  if (deviceInfo().platform !== 'android') return { granted: true, status: 'system' }
  const answer = await requestPermission('microphone')
  if (answer === 'granted') return { granted: true, status: 'granted' }
  const isForever = answer === 'denied'
  // Not awaited: the tool gets its answer while the dialog is still open, and doesn't learn what
  // the teacher chooses there.
  void explain(isForever)
  return { granted: false, status: isForever ? 'deniedForever' : 'denied' }
}

async function explain(isForever: boolean) {
  const answer = await askModal({
    title: '麦克风权限未开启',
    ...(isForever
      ? { content: '请前往系统设置开启麦克风权限后再使用语音功能。', confirmText: '去设置' }
      : {
          content: '需要开启麦克风权限后才能使用语音功能。',
          confirmText: '知道了',
          showCancel: false,
        }),
  })
  if (isForever && answer === 'confirmed') await gotoAppPermissionSetting()
}
