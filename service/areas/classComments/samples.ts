import { daysAgo, defineSample } from '@service/core/samples'
import { givenTo, markAsRead, sampleClasses } from '@service/school/samples'
import { classComments } from './homework'

export const sampleClassComments = defineSample((context) => {
  const midterm = classComments.add(daysAgo(context, 11), {
    ...givenTo(sampleClasses(context).sunflowers),
    name: '期中评语：看见每个孩子的进步',
    details: null,
  })
  markAsRead(context, midterm, 31)
  return { midterm }
})
