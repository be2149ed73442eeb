/*
 * Turns scores that a teacher already has into records for a draft. An uploaded file is parsed
 * into rows, while a photo takes the next table that is kept ready for its class. Both ways end in
 * readScoreTable, which matches the names against the pupils of the class, and neither writes to a
 * score sheet.
 */
import { listOf } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { defineTable } from '@service/core/tables'
import { readTable } from '@service/core/documents/readTable'
import { classes, findClass, pupilsOf } from '@service/school/classes'
import { route } from '@service/school/route'
import { readScoreTable, type ScoreTable } from './readScoreTable'

/** Nothing here can read: the next photo of a class shows its next list, and then none does. */
export const photographedLists = defineTable<{ id: string; classId: string; table: string[][] }>({
  belongsTo: { classId: classes },
})

const path = '/user/private-score/sheet/:classId'

/** Scores that the teacher brings along. They are stored only with the draft. */
export const importRoutes = [
  route('POST', `${path}/import/excel`, async (call) => {
    const { id: classId } = findClass(call, call.params.classId)
    const file = (await call.form()).get('file')
    if (!(file instanceof Blob)) throw new Refusal(400, '请上传文件')
    const rows = readTable(Buffer.from(await file.arrayBuffer()))
    return readScoreTable(rows, pupilsOf(call.state, classId))
  }),

  route('POST', `${path}/recognize`, (call) => {
    const { id: classId } = findClass(call, call.params.classId)
    const photos = listOf(call.body.imageUrls)
    if (!photos.length) throw new Refusal(400, '请先上传图片')
    const lists = photographedLists(call.state)
    // At most one table for each photo: two photos with one table left give that one, and with
    // none left `records` is empty instead of an error.
    const shown = lists.filter((list) => list.classId === classId).slice(0, photos.length)
    const records = shown.flatMap(({ id, table }) => {
      // filter and slice have already made an array of their own, so deleting does not disturb
      // this walk.
      lists.delete(id)
      const rows: ScoreTable = table.map((row) => row.map((text) => ({ text, value: text })))
      return readScoreTable(rows, pupilsOf(call.state, classId)).records
    })
    return { records }
  }),
]
