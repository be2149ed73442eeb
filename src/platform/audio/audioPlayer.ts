/** How a recording came to its end. "stopped": by `stop` or by the next one. */
export type Ending = 'ended' | 'failed' | 'stopped'

/** A tenth of a second of nothing. */
const silence = `data:audio/wav;base64,UklGRkQDAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YSADAACA${'gICA'.repeat(265)}gA==`

interface PlayOptions {
  /** 1.5 is half as fast again. */
  rate?: number
  /** Both in seconds. The length is NaN while it is unknown. */
  onProgress?: (position: number, length: number) => void
}

/**
 * Plays one recording at a time. All of them share one element: an iPhone lets only an element that
 * a tap has started play by itself later.
 */
export function createAudioPlayer() {
  const audio = new Audio()
  let finish: ((ending: Ending) => void) | undefined
  let report: PlayOptions['onProgress']

  function end(ending: Ending) {
    const done = finish
    finish = report = undefined
    done?.(ending)
  }
  audio.addEventListener('ended', () => end('ended'))
  audio.addEventListener('error', () => end('failed'))

  audio.addEventListener('timeupdate', () => report?.(audio.currentTime, audio.duration))

  function play(address: string, { rate = 1, onProgress }: PlayOptions = {}): Promise<Ending> {
    end('stopped')
    return new Promise((resolve) => {
      finish = resolve
      report = onProgress
      audio.src = address
      // Loading another recording puts the rate back to the default one.
      audio.defaultPlaybackRate = audio.playbackRate = rate
      audio.play().catch(() => finish === resolve && end('failed'))
    })
  }

  function stop() {
    audio.pause()
    end('stopped')
  }

  return {
    play,
    stop,
    /** Call it in a tap after which a recording is only fetched. */
    prepare: () => void play(silence),
    close() {
      stop()
      audio.removeAttribute('src')
      audio.load()
    },
  }
}

export type AudioPlayer = ReturnType<typeof createAudioPlayer>
