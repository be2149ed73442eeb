import { failureMessage } from '@/api/failure'
import { toast } from '@/platform/dialogs'
import { reloadWhenOutdated } from './reloadWhenOutdated'
import { trackLatest } from './trackLatest'

interface Options<Query, Reply> {
  /** What the teacher wants to see: a tab, a search. Undefined where there is nothing to load. */
  query: () => Query | undefined
  request: (query: Query) => Promise<Reply>
  show: (reply: Reply, query: Query) => void
  /** Removes from the screen what was not asked for. */
  clear: () => void
  failed?: string
}

/**
 * Loads the pupils of a class, and loads them again. Those on the screen stay meanwhile, even if that
 * fails, unless the teacher has asked for other ones.
 */
export function useListLoading<Query, Reply>(
  list: { isLoading: boolean; failure: string },
  { query, request, show, clear, failed = '加载失败' }: Options<Query, Reply>,
) {
  /** The query for what is on the screen. */
  let shown: string | undefined
  const newRequest = trackLatest()

  async function load() {
    const isLatest = newRequest()
    const wanted = query()
    const asked = JSON.stringify(wanted)
    if (!wanted || asked !== shown) {
      shown = undefined
      Object.assign(list, { isLoading: wanted !== undefined, failure: '' })
      clear()
    }
    if (!wanted) return
    try {
      const reply = await request(wanted)
      if (!isLatest()) return
      shown = asked
      list.isLoading = false
      show(reply, wanted)
    } catch (error) {
      console.warn(error)
      if (!isLatest()) return
      if (shown) return toast('刷新失败，请稍后再试', { yields: true })
      list.failure = failureMessage(error, failed)
      list.isLoading = false
    }
  }
  reloadWhenOutdated(load)

  /** Begins anew, also where the same is asked for. */
  function restart() {
    shown = undefined
    return load()
  }

  return { load, restart }
}
