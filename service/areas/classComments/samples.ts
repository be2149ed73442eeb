import { daysAgo, defineSample } from '@service/core/samples'
import { givenTo, markAsRead, sampleAccounts, sampleClasses } from '@service/school/samples'
import { generatedComments, writeComments } from './generated'
import { classComments } from './homework'

export const sampleClassComments = defineSample((context) => {
  const { sunflowers } = sampleClasses(context)
  const midterm = classComments.add(daysAgo(context, 11), {
    ...givenTo(sunflowers),
    name: '期中评语：看见每个孩子的进步',
    details: { templateId: '2', comments: writeComments(context.state, sunflowers) },
  })
  markAsRead(context, midterm, 31)
  return { midterm }
})

/** The id of a chat whose comments wait to be published. */
export const sampleCommentChat = 'classComments'

export const sampleGeneratedComments = defineSample((context) => {
  const { sunflowers } = sampleClasses(context)
  return generatedComments(context.state).set(sampleCommentChat, {
    teacherId: sampleAccounts(context).teacher.id,
    classId: sunflowers.id,
    comments: writeComments(context.state, sunflowers),
  })
})
