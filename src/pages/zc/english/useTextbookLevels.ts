import { ref } from 'vue'
import {
  getEnTextbookTypes,
  getEnTextbookUnits,
  getEnTextbookVersions,
  getEnTextbookVolumes,
  type EnTextbookEntry,
} from '@/api/words/englishTextbooks'

interface Level {
  entries: EnTextbookEntry[]
  /** The id of the chosen entry. */
  chosen: string
  /** 'closed' until something was chosen on the level above. */
  status: 'closed' | 'loading' | 'failed' | 'loaded'
}

const requests: Array<(parentId: string) => Promise<EnTextbookEntry[]>> = [
  getEnTextbookTypes,
  getEnTextbookVersions,
  getEnTextbookVolumes,
  getEnTextbookUnits,
]

/**
 * The English textbooks: type, version, volume, units. Whatever is chosen on one level loads the
 * next, where the first entry is then chosen. Where there is nothing, the levels below stay as they
 * were.
 */
export function useTextbookLevels() {
  const levels = ref(requests.map((): Level => ({ entries: [], chosen: '', status: 'closed' })))
  /** Counts the requests of each level, so that replies for an earlier choice are dropped. */
  const runs = requests.map(() => 0)

  async function load(depth: number) {
    const level = levels.value[depth]
    const run = (runs[depth] += 1)
    level.status = 'loading'
    try {
      const entries = await requests[depth](levels.value[depth - 1]?.chosen ?? '')
      if (run !== runs[depth]) return
      Object.assign(level, { entries, chosen: '', status: 'loaded' })
      if (entries.length) choose(depth, entries[0].id)
    } catch (error) {
      console.warn(error)
      if (run === runs[depth]) level.status = 'failed'
    }
  }

  function choose(depth: number, id: string) {
    if (depth + 1 === requests.length) return
    levels.value[depth].chosen = id
    void load(depth + 1)
  }

  void load(0)
  return { levels, load, choose }
}
