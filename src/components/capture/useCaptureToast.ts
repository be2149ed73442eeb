import { ref } from 'vue'
import { toast } from '@/platform/dialogs'
import { onPageHide, onPageShow } from '@/platform/pages'
import { useUserStore } from '@/stores/modules/user'

/**
 * Shows a toast only while the camera is on the screen, and returns whether it did: photos may
 * still fail to upload after it has closed.
 */
export function useCaptureToast() {
  const user = useUserStore()
  const isShown = ref(true)
  onPageShow(() => (isShown.value = true))
  onPageHide(() => (isShown.value = false))
  return (text: string, duration?: number) => {
    // An expired session is about to open the sign-in page.
    const isSeen = isShown.value && user.isLogin
    if (isSeen) toast(text, { duration })
    return isSeen
  }
}
