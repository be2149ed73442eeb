import { onScopeDispose, ref } from 'vue'

interface Pace {
  /** The largest step, every half second. */
  step: number
  /** It goes no further until the job is done. */
  limit: number
}

/** A progress bar for a request that reports none. */
export function useFakeProgress({ step, limit }: Pace) {
  const isRunning = ref(false)
  const percent = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined
  onScopeDispose(() => clearInterval(timer))

  function advance() {
    if (percent.value >= limit) return clearInterval(timer)
    percent.value = Math.min(100, percent.value + Math.floor(Math.random() * (step + 1)))
  }

  async function follow<T>(job: () => Promise<T>): Promise<T> {
    percent.value = 0
    isRunning.value = true
    timer = setInterval(advance, 500)
    try {
      return await job()
    } finally {
      clearInterval(timer)
      isRunning.value = false
    }
  }

  return { isRunning, percent, follow }
}
