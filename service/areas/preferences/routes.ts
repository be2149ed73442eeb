/*
 * Lets teachers read and save their preferences, mostly in pairs of routes on one path: GET reads
 * the calling teacher's record through `of`, and POST passes the body to `save`. The crop setting
 * and the score schemes are checked before they are saved; the other bodies go on as they came.
 * The comment styles and the preset schemes are fixed lists that don't depend on the teacher.
 */
import type { CropSetting } from '@/api/preferences/config'
import { essayExportPreferences } from '@service/areas/essays/exports/preferences'
import { commentStyles } from '@service/areas/essays/writing'
import { homeworkExportPreferences } from '@service/areas/smartHomework/exportPreferences'
import { listOf } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { gradingPreferences } from '@service/school/gradingPreferences'
import { definePreferences } from '@service/school/preferences'
import { route } from '@service/school/route'
import { presetSchemes, scoreSchemes } from '@service/school/scoreLevels'
import { parentView } from './parentView'

const cropSetting = definePreferences<CropSetting>({ cropConfig: 'AI_CROP' })
const cropModes = ['AI_CROP', 'HANDLE_CROP', 'NO_CROP']

export const preferenceRoutes = [
  route('GET', '/user/config/crop', (call) => cropSetting.of(call.state, call.teacher.id)),

  route('POST', '/user/config/crop', (call) => {
    // `String` turns a missing value into "undefined", which isn't a mode either, so an empty body
    // is refused too. The check comes before `save`, so a refused request leaves the stored
    // setting alone.
    if (!cropModes.includes(String(call.body.cropConfig))) throw new Refusal(400, '裁剪方式不正确')
    cropSetting.save(call, call.body)
  }),

  route('GET', '/user/config/correct', (call) =>
    gradingPreferences.of(call.state, call.teacher.id),
  ),
  route('POST', '/user/config/correct', (call) => gradingPreferences.save(call, call.body)),

  route('GET', '/system/correct/commentStyle', () =>
    commentStyles.map((styleStr) => ({ styleStr })),
  ),

  route('GET', '/user/config/scoreLevel', (call) => scoreSchemes.of(call.state, call.teacher.id)),
  route('GET', '/user/config/scoreLevel/default', () => presetSchemes),
  route('POST', '/user/config/scoreLevel', (call) => {
    // One rating is refused and two are enough. This looks at the number of items and not at what
    // they contain.
    if (listOf(call.body.items).length < 2) throw new Refusal(400, '评级方案至少需要2个评级')
    scoreSchemes.save(call, call.body)
    return true
  }),

  route('GET', '/user/config/student', (call) => parentView.of(call.state, call.teacher.id)),
  route('POST', '/user/config/student', (call) => parentView.save(call, call.body)),

  route('GET', '/user/config/export/v3', (call) =>
    essayExportPreferences.of(call.state, call.teacher.id),
  ),
  route('POST', '/user/config/export/v3', (call) => essayExportPreferences.save(call, call.body)),

  route('GET', '/user/config/export/smartGrading', (call) =>
    homeworkExportPreferences.of(call.state, call.teacher.id),
  ),
  route('POST', '/user/config/export/smartGrading', (call) =>
    homeworkExportPreferences.save(call, call.body),
  ),
]
