import { computed, ref, shallowRef } from 'vue'
import { deviceKey } from '@/platform/storage'
import { useIdentityStore } from '@/stores/modules/identity'
import { useUserStore } from '@/stores/modules/user'

interface CachedReply<T> {
  teacher: string
  reply: T
}

/**
 * Loads the tiles that the service offers for the teacher's subject. The last reply is cached and
 * shown until a new one arrives.
 */
export function useKingKong<T>(name: string, request: (subject?: string) => Promise<T>) {
  const user = useUserStore()
  const identity = useIdentityStore()
  const key = deviceKey<CachedReply<T>>(`kingKong_${name}`)
  const currentTeacher = () => String(user.userInfo?.id ?? '')

  const cached = shallowRef(key.get())
  /** Ignore a reply cached for another teacher. */
  const reply = computed(() =>
    cached.value?.teacher === currentTeacher() ? cached.value.reply : undefined,
  )
  const failed = ref(false)
  /** Loading, with no cached reply to show meanwhile. */
  const isAwaited = computed(() => reply.value === undefined && !failed.value)

  /** Counts requests, so that the reply to an outdated one is dropped. */
  let run = 0
  async function load() {
    const thisRun = (run += 1)
    const teacher = currentTeacher()
    failed.value = false
    try {
      const loaded = await request(identity.currentIdentity?.subject)
      if (run !== thisRun || teacher !== currentTeacher()) return
      cached.value = { teacher, reply: loaded }
      key.set(cached.value)
    } catch (error) {
      if (run === thisRun) failed.value = true
      throw error
    }
  }

  return { reply, failed, isAwaited, load }
}
