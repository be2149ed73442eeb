import { computed, ref, shallowReactive } from 'vue'
import { useIdentityStore } from '@/stores/modules/identity'
import { useUserStore } from '@/stores/modules/user'
import { trackLatest } from '@/utils/page/trackLatest'

interface LastReply {
  teacher: string
  reply: unknown
}

/** By the name of the list. They outlive the page, which is opened anew after each submission. */
const lastReplies = shallowReactive(new Map<string, LastReply>())

/**
 * Loads the tiles that the service offers for the teacher's subject. Until a new reply arrives, the
 * last one of this run of the app is shown.
 */
export function useKingKong<T>(name: string, request: (subject?: string) => Promise<T>) {
  const user = useUserStore()
  const identity = useIdentityStore()
  const currentTeacher = () => String(user.userInfo?.id ?? '')

  /** Not one that was for another teacher. */
  const reply = computed(() => {
    const last = lastReplies.get(name)
    return last?.teacher === currentTeacher() ? (last.reply as T) : undefined
  })
  const failed = ref(false)
  /** Loading, with no earlier reply to show meanwhile. */
  const isAwaited = computed(() => reply.value === undefined && !failed.value)

  const newRequest = trackLatest()
  async function load() {
    const isLatest = newRequest()
    const teacher = currentTeacher()
    failed.value = false
    try {
      const loaded = await request(identity.currentIdentity?.subject || undefined)
      if ((reply.value && !isLatest()) || teacher !== currentTeacher()) return
      lastReplies.set(name, { teacher, reply: loaded })
    } catch (error) {
      if (isLatest()) failed.value = true
      throw error
    }
  }

  return { reply, failed, isAwaited, load }
}
