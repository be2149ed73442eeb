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
  const scheme = ref<ScoreLevelScheme>({ schemeName: '', sort: 0, items: [] })
  const presets = ref<ScoreLevelScheme[]>([])

  async function loadOwn() {
    const own = await getScoreLevels()
    if (own?.items?.length) scheme.value = copyScheme(own)
  }

  async function loadPresets() {
    presets.value = requireList(await getPresetSchemes()).map(copyScheme)
  }

  /** A teacher without a scheme starts from the first preset. */
  async function load() {
    await Promise.all([loadOwn().catch(console.warn), loadPresets().catch(console.warn)])
    const [first] = presets.value
    if (!scheme.value.items.length && first) scheme.value = copyScheme(first)
  }

  return { scheme, presets, load }
}
