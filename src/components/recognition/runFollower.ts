import { onScopeDispose, shallowRef } from 'vue'
import { failureCode, isNothingFound } from '@/api/failure'
import { getRecognitionRun, type GridBatchResult, type RunType } from '@/api/homework/recognition'
import { useUserStore } from '@/stores/modules/user'

const sessionEnded = 2001

/** A page that shows the run, or has done so and still owes its opener the news of its end. */
interface Watcher {
  /** Told at each reading of a run that is "Corrected". */
  onCorrected: () => void
  hasLeft: boolean
}

/** One for each homework, however many pages have shown its run. */
const followers = new Map<string, RunFollower>()

/**
 * Follows a homework's latest run until it is final, even when its page has closed, or the teacher signs
 * out.
 */
export function useRunFollower(homeworkId: string, onCorrected: () => void): RunFollower {
  const follower = followers.get(homeworkId) ?? new RunFollower(homeworkId)
  followers.set(homeworkId, follower)
  const watcher = { onCorrected, hasLeft: false }
  follower.watchers.add(watcher)
  onScopeDispose(() => {
    watcher.hasLeft = true
    follower.tidyUp()
  })
  return follower
}

export class RunFollower {
  /** Undefined until it has been read; null: the homework has had no run. */
  readonly run = shallowRef<GridBatchResult | null>()
  readonly watchers = new Set<Watcher>()
  /** The latest reading; undefined once nothing more is to be read. */
  private reading?: object
  private timer?: ReturnType<typeof setTimeout>

  constructor(private readonly homeworkId: string) {}

  /** Shows a run that the service has just accepted, and follows it. */
  begin(type: RunType) {
    this.run.value = { type, status: 'Uploaded', successNum: 0, failNum: 0 }
    return this.read()
  }

  async read() {
    clearTimeout(this.timer)
    const reading = (this.reading = {})
    const user = useUserStore()
    const { token } = user
    const pause = await this.readOnce(() => reading === this.reading)
    if (reading !== this.reading) return
    if (pause) {
      this.timer = setTimeout(() => (user.token === token ? this.read() : this.end()), pause)
    } else this.end()
  }

  /** Resolves to the time until the next reading; 0 for none. */
  private async readOnce(isLatest: () => boolean): Promise<number> {
    try {
      const run = await getRecognitionRun(this.homeworkId)
      if (!isLatest()) return 0
      this.run.value = run
      if (run?.status === 'Corrected') for (const { onCorrected } of this.watchers) onCorrected()
      return run?.status === 'Uploaded' ? 3000 : 0
    } catch (error) {
      const isOver = isNothingFound(error) && [...this.watchers].every(({ hasLeft }) => hasLeft)
      return isOver || failureCode(error) === sessionEnded ? 0 : 5000
    }
  }

  private end() {
    this.reading = undefined
    this.tidyUp()
  }

  /** Forgets the pages that have closed, unless a run that is known to be going on has news for them. */
  tidyUp() {
    const isGoingOn = this.reading && this.run.value?.status === 'Uploaded'
    for (const watcher of this.watchers) {
      if (watcher.hasLeft && !isGoingOn) this.watchers.delete(watcher)
    }
    if (this.watchers.size) return
    clearTimeout(this.timer)
    this.reading = undefined
    if (followers.get(this.homeworkId) === this) followers.delete(this.homeworkId)
  }
}
