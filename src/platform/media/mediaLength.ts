/**
 * The length of a recording or video in seconds, read from its address without playing it. 0 when it
 * cannot be read within three seconds.
 */
export function mediaLength(address: string): Promise<number> {
  // It reads the length of recordings, too.
  const media = document.createElement('video')
  return new Promise<number>((resolve) => {
    const timer = setTimeout(() => end(0), 3000)
    function end(length: number) {
      clearTimeout(timer)
      media.ondurationchange = media.onerror = null
      media.removeAttribute('src')
      media.load()
      resolve(length)
    }
    media.ondurationchange = () => {
      if (media.duration > 0 && Number.isFinite(media.duration)) end(media.duration)
    }
    media.onerror = () => end(0)
    media.preload = 'metadata'
    media.src = address
  })
}
