import type { CropSetting } from '@/api/preferences/config'
import { Refusal } from '@service/core/http/refusal'
import { defineTable } from '@service/core/tables'
import { route } from '@service/school/route'
import { schemeOf } from '@service/school/scoreLevels'
import { teachers } from '@service/school/teachers'

/** By the teacher's id. */
const cropSettings = defineTable<CropSetting & { teacherId: string }>({
  belongsTo: { teacherId: teachers },
})

const cropModes = ['AI_CROP', 'HANDLE_CROP', 'NO_CROP'] as const

export const preferenceRoutes = [
  route('GET', '/user/config/crop', ({ state, teacher }) => ({
    cropConfig: cropSettings(state).get(teacher.id)?.cropConfig ?? 'AI_CROP',
  })),

  route('POST', '/user/config/crop', ({ state, teacher, body }) => {
    const cropConfig = cropModes.find((mode) => mode === body.cropConfig)
    if (!cropConfig) throw new Refusal(400, '裁剪方式不正确')
    cropSettings(state).set(teacher.id, { teacherId: teacher.id, cropConfig })
  }),

  route('GET', '/user/config/scoreLevel', ({ state, teacher }) => schemeOf(state, teacher.id)),
]
