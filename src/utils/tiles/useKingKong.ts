import { computed, ref, shallowRef } from 'vue'
import { storage } from '@/platform/storage'
import { useIdentityStore } from '@/stores/modules/identity'
import { useUserStore } from '@/stores/modules/user'

interface Kept<T> {
  teacher: string
  reply: T
}

/**
 * What the service offers on a tab for the subject taught. The last reply is kept: the tab shows it
 * at once, and until a new one is there.
 */
export function useKingKong<T>(name: string, ask: (subject?: string) => Promise<T>) {
  const user = useUserStore()
  const identity = useIdentityStore()
  const key = `kingKong_${name}`
  const currentTeacher = () => String(user.userInfo?.id ?? '')

  const kept = shallowRef(storage.get<Kept<T>>(key))
  /** Nothing of what somebody else was offered. */
  const reply = computed(() =>
    kept.value?.teacher === currentTeacher() ? kept.value.reply : undefined,
  )
  const failed = ref(false)

  /** A reply to an earlier question is dropped. */
  let run = 0
  async function load() {
    const thisRun = (run += 1)
    const teacher = currentTeacher()
    failed.value = false
    try {
      const loaded = await ask(identity.currentIdentity?.subject)
      if (run !== thisRun || teacher !== currentTeacher()) return
      kept.value = { teacher, reply: loaded }
      storage.set(key, kept.value)
    } catch (error) {
      if (run === thisRun) failed.value = true
      throw error
    }
  }

  return { reply, failed, load }
}
