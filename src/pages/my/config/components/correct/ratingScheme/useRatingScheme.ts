import { ref } from 'vue'
import {
  getPresetSchemes,
  getScoreLevels,
  type ScoreLevelScheme,
} from '@/api/preferences/scoreLevels'
import { requireList } from '@/utils/lists/listReplies'

/** A copy that can be edited. The service may send the bounds as texts. */
export const copyScheme = (scheme: ScoreLevelScheme): ScoreLevelScheme => ({
  ...scheme,
  items: (scheme.items ?? []).map((level) => ({
    ...level,
    min: Number(level.min),
    max: Number(level.max),
  })),
})

/** The teacher's rating scheme as it is being edited, and the presets. */
export function useRatingScheme() {
  /** Undefined until her own has been read: what she edits must not replace one unseen. */
  const scheme = ref<ScoreLevelScheme>()
  const presets = ref<ScoreLevelScheme[]>([])
  const hasFailed = ref(false)

  async function loadPresets() {
    if (!presets.value.length) {
      presets.value = requireList(await getPresetSchemes()).map(copyScheme)
    }
    return presets.value
  }

  /** A teacher without a scheme starts from the first preset. */
  async function loadScheme(loadingPresets: Promise<ScoreLevelScheme[]>) {
    if (scheme.value) return
    const own = await getScoreLevels()
    const start = own?.items?.length ? own : (await loadingPresets)[0]
    scheme.value = copyScheme(start ?? { schemeName: '', sort: 0, items: [] })
  }

  async function loadMissing() {
    hasFailed.value = false
    const loadingPresets = loadPresets()
    await Promise.all([
      loadScheme(loadingPresets).catch(console.warn),
      loadingPresets.catch(console.warn),
    ])
    hasFailed.value = !scheme.value
  }

  let loading: Promise<void> | undefined
  /** Loads what is still missing. */
  function load() {
    loading ??= loadMissing().finally(() => (loading = undefined))
    return loading
  }

  return { scheme, presets, hasFailed, load }
}
