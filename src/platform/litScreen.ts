import { watchEffect } from 'vue'
import { inForeground } from '@/platform/pages/stack'

/** Keeps the phone from dimming its screen. The browser ends this whenever the app is hidden. */
export function useLitScreen(isWanted: () => boolean) {
  watchEffect((onCleanup) => {
    if (!isWanted() || !inForeground.value) return
    const lock = navigator.wakeLock?.request('screen').catch(() => undefined)
    onCleanup(() => void lock?.then((held) => held?.release()))
  })
}
