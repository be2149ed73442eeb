import { computed, ref, shallowRef } from 'vue'
import { storage } from '@/platform/storage'
import { useIdentityStore } from '@/stores/modules/identity'
import { useUserStore } from '@/stores/modules/user'

interface Kept<T> {
  teacher: string
  reply: T
}

/**
 * Loads the tiles that the service offers for the teacher's subject. The last reply is cached and
 * shown until a new one arrives.
 */
export function useKingKong<T>(name: string, ask: (subject?: string) => Promise<T>) {
  const user = useUserStore()
  const identity = useIdentityStore()
  const key = `kingKong_${name}`
  const currentTeacher = () => String(user.userInfo?.id ?? '')

  const kept = shallowRef(storage.get<Kept<T>>(key))
  /** Ignore a reply cached for another teacher. */
  const reply = computed(() =>
    kept.value?.teacher === currentTeacher() ? kept.value.reply : undefined,
  )
  const failed = ref(false)
  const isAwaited = computed(() => reply.value === undefined && !failed.value)

  /** Counts requests, so that the reply to an outdated one is dropped. */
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

  return { reply, failed, isAwaited, load }
}
