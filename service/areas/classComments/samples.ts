/*
 * Adds one sample set of comments on a class, given to the sunflowers class eleven days back,
 * marks it as read and hands it on as `midterm`.
 */
import { daysAgo, defineSample } from '@service/core/samples'
import { givenTo, markAsRead, sampleClasses } from '@service/school/samples'
import { writeComments } from './generated'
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
