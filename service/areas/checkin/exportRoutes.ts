/*
 * Exports one day's check-ins in two ways, as a spreadsheet of the pupils and as an archive of
 * their pictures and videos. Both routes pick the pupils through readQuery, build the file in
 * memory and send it as base64 in the reply. When there is nothing to export, the reply has an
 * empty base64 and a message instead of an error.
 */
import type { CheckinExportResult } from '@/api/checkin/checkinFiles'
import type { CheckinListQuery } from '@/api/checkin/checkinRecords'
import { archive, type Cell } from '@service/core/documents'
import type { WithBody } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import type { State } from '@service/core/state'
import { readStored } from '@service/core/storage'
import { route, type TeacherCall } from '@service/school/route'
import type { PupilWork } from '@service/school/works/intake'
import { tableInBase64 } from '@service/school/works/workExports'
import { findDay, type CheckinWork } from './homework'
import { isCommented, isWanted, pupilsOn } from './submissions'

const path = '/user/checkin/export'

export const exportRoutes = [
  route('POST', `${path}/excel`, async (call): Promise<CheckinExportResult> => {
    const { name, chosen } = readQuery(call)
    if (!chosen.length) return { base64: '', message: '没有符合条件的学生' }
    return { base64: await tableInBase64('打卡明细', rowsOf(chosen)), fileName: `${name}打卡明细` }
  }),

  route('POST', `${path}/media`, async (call): Promise<CheckinExportResult> => {
    const { name, chosen } = readQuery(call)
    const files = (await Promise.all(chosen.map((entry) => mediaOf(call.state, entry)))).flat()
    // Tested on the files, not on the pupils: those chosen may have handed in nothing, or text
    // alone.
    if (!files.length) return { base64: '', message: '没有可导出的图片和视频' }
    return { base64: (await archive(files)).toString('base64'), fileName: `${name}图片和视频` }
  }),
]

/** The pupils that the app's list shows for the same query. */
function readQuery(call: TeacherCall & WithBody<CheckinListQuery>) {
  // findDay refuses a day outside the classes that the teacher can see, so neither export gets
  // past this line with one.
  const { checkin, day } = findDay(call, text(call.body.checkInDayId))
  const chosen = pupilsOn(call.state, checkin, day).filter((entry) => isWanted(entry, call.body))
  return { name: `${checkin.name}-${day.date}-`, chosen }
}

const yesOrNo = (value: boolean) => (value ? '是' : '')

/**
 * The last column joins the texts of the comments, one to a line. If no text is left, it still
 * says when isCommented counts the work as commented.
 */
const rowsOf = (entries: Array<PupilWork<CheckinWork>>): Cell[][] => [
  ['姓名', '学号', '打卡状态', '提交时间', '打卡内容', '附件数', '补交', '优秀', '评分', '点评'],
  ...entries.map(({ pupil: { name, studentNo }, work }) => {
    // Without a check-in, the first three of the ten columns are filled.
    if (!work) return [name, studentNo, '未打卡']
    return [
      name,
      studentNo,
      work.source === 'TEACHER' ? '教师代打卡' : '已打卡',
      work.createTime,
      work.content,
      work.attachments.length,
      yesOrNo(work.isLate),
      yesOrNo(work.isExcellent),
      work.score,
      work.comments.map(({ content }) => content.content).join('\n') ||
        (isCommented(work) ? '已点评' : ''),
    ]
  }),
]

/** A pupil's pictures and videos, named by the pupil. */
async function mediaOf(state: State, { pupil, work }: PupilWork<CheckinWork>) {
  const media = work?.attachments.filter(({ type }) => type === 'IMAGE' || type === 'VIDEO') ?? []
  const files = await Promise.all(
    media.map(async ({ url }, index) => {
      const file = await readStored(state, url)
      // The number counts pictures and videos, not all attachments, and a file that can't be read
      // leaves a gap: 1, 3. It starts at 1 because the filter, which drops an empty student
      // number, would drop a 0 as well.
      const name = [pupil.studentNo, pupil.name, index + 1].filter(Boolean).join('-')
      return file ? [{ name: `${name}.${url.split('.').at(-1)}`, bytes: file.bytes }] : []
    }),
  )
  return files.flat()
}
