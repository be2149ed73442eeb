import { computed, onScopeDispose, ref } from 'vue'
import { sendSms } from '@/api/account/auth'
import { failureCode, isReplyLost } from '@/api/failure'
import { toast } from '@/platform/dialogs'

/** Requests an SMS code and shows the outcome. Resolves to whether one may arrive. */
export async function requestSmsCode(phone: string): Promise<boolean> {
  try {
    await sendSms({ phone })
    toast('短信已发送')
    return true
  } catch (error) {
    if (isReplyLost(error)) return true
    toast(`短信发送异常：${failureCode(error) ?? '网络不通，请稍后重试'}`)
    return false
  }
}

const WAIT = 60

/**
 * Seconds until another code may be requested. Computed from the clock, because timers pause while
 * the teacher reads the SMS in another app.
 */
export function useCountdown() {
  const now = ref(0)
  const end = ref(0)
  const secondsLeft = computed(() => Math.max(0, Math.ceil((end.value - now.value) / 1000)))
  let timer: ReturnType<typeof setInterval> | undefined

  function tick() {
    now.value = Date.now()
    if (secondsLeft.value === 0) clearInterval(timer)
  }

  function start() {
    clearInterval(timer)
    end.value = Date.now() + WAIT * 1000
    tick()
    timer = setInterval(tick, 1000)
  }

  onScopeDispose(() => clearInterval(timer))
  return { secondsLeft, start }
}
