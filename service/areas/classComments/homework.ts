/*
 * Registers class comments as a kind of homework, storing a template and one text for each pupil.
 * Nothing is handed in, so its card reports reading instead: `readCounts` supplies how many have
 * viewed the comments, out of how many, and the rate.
 */
import { cardFields, readCounts } from '@service/school/homework/cards'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { taskKind } from '@service/school/taskTypes'

export interface PublishedDetails {
  templateId: string
  comments: Array<{ pupilId: string; content: string }>
}

/** A comment on each pupil of a class, for the parents to read. */
export const classComments = defineHomeworkKind<PublishedDetails>({
  name: 'Comment',
  dataType: taskKind.classComment,
  label: '班级评语',
  order: 110,
  deletePath: '/user/comment/delete/:id',
  toCard(context, comments) {
    const { count, total, rate } = readCounts(context, comments)
    return {
      commentInfo: {
        ...cardFields(context.state, comments),
        correctType: 'Comment',
        theme: comments.name,
        viewed: count,
        totalNum: total,
        viewedRate: rate,
      },
    }
  },
})
