import type { CropSetting } from '@/api/preferences/config'
import type { PolishPreset } from '@/api/essays/customPolish'
import type { ScoreLevelScheme } from '@/api/essays/essayResult'
import { schemeOf } from '@service/areas/essays/scoreLevels'
import { Refusal, route } from '@service/core/http/router'

/** How a teacher likes the service to work. */
export interface Preferences extends Partial<CropSetting> {
  /** None: the service's own levels. */
  scoreLevel?: ScoreLevelScheme
  /** Requirements for polishing that she keeps, the latest first. */
  polishPresets?: PolishPreset[]
}

const cropModes: unknown[] = ['AI_CROP', 'HANDLE_CROP', 'NO_CROP']

export const configRoutes = [
  route('GET', '/user/config/crop', ({ state, teacher }) => ({
    cropConfig: state.preferences.get(teacher.id)?.cropConfig ?? 'AI_CROP',
  })),

  route('POST', '/user/config/crop', ({ state, teacher, body }) => {
    const { cropConfig } = body as unknown as CropSetting
    if (!cropModes.includes(cropConfig)) throw new Refusal(400, '裁剪方式不正确')
    state.preferences.set(teacher.id, { ...state.preferences.get(teacher.id), cropConfig })
  }),

  route('GET', '/user/config/scoreLevel', ({ state, teacher }) => schemeOf(state, teacher.id)),
]
