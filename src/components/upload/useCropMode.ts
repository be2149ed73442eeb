import { ref } from 'vue'
import { getCropConfig, saveCropConfig } from '@/api/preferences/config'
import { toast } from '@/platform/dialogs'
import { useUserStore, type CropMode } from '@/stores/modules/user'

/** Who crops the pictures: the service, the teacher, or nobody. */
export const cropModes: Record<CropMode, string> = {
  AI_CROP: '智能裁剪',
  HANDLE_CROP: '手动裁剪',
  NO_CROP: '不裁剪',
}

/** The teacher's crop setting, behind the sheet and the switch that change it. */
export function useCropMode() {
  const user = useUserStore()
  /** The service's default, until the saved setting has loaded. */
  const current = ref<CropMode>('AI_CROP')
  /** Already the chosen one while it is being saved. */
  const marked = ref<CropMode>('AI_CROP')

  let hasChosen = false
  getCropConfig()
    // A late reply must not undo the teacher's choice.
    .then(({ cropConfig }) => !hasChosen && cropConfig && apply(cropConfig))
    .catch(() => {})

  function apply(mode: CropMode) {
    user.setCropConfig(mode)
    if (!cropModes[mode]) return
    current.value = marked.value = mode
    user.setEditImg(mode === 'HANDLE_CROP')
  }

  async function choose(mode: CropMode) {
    marked.value = mode
    hasChosen = true
    try {
      await saveCropConfig(mode)
      // Another mode was chosen meanwhile.
      if (marked.value !== mode) return
      apply(mode)
      toast('设置成功')
    } catch {
      if (marked.value === mode) marked.value = current.value
    }
  }

  return { current, marked, choose }
}
