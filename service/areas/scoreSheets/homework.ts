/*
 * Defines score sheets as a kind of homework, with the label, the order and the path for deleting
 * that go with it, and the card that shows how many have viewed one.
 */
import { cardFields, readCounts } from '@service/school/homework/cards'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { taskKind } from '@service/school/taskTypes'

/** The scores of an exam. Parents see only those of their own child. */
export const scoreSheets = defineHomeworkKind<null>({
  name: 'PrivateScore',
  dataType: taskKind.scoreSheet,
  label: '成绩单',
  order: 100,
  deletePath: '/user/private-score/sheet/:id/delete',
  // With 40 in total and 25 read, the card says 25 viewed and 15 unviewed.
  toCard(context, sheet) {
    const { count, total, rate } = readCounts(context, sheet)
    return {
      sheetInfo: {
        ...cardFields(context.state, sheet),
        correctType: 'PrivateScore',
        name: sheet.name,
        viewed: count,
        unviewed: total - count,
        viewedRate: rate,
      },
    }
  },
})
