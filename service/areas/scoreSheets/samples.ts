import { daysAgo, defineSample } from '@service/core/samples'
import { givenTo, markAsRead, sampleClasses } from '@service/school/samples'
import { scoreSheets } from './homework'

export const sampleScoreSheets = defineSample((context) => {
  const midterm = scoreSheets.add(daysAgo(context, 4.4), {
    ...givenTo(sampleClasses(context).sunflowers),
    name: '期中考试成绩',
    details: null,
  })
  markAsRead(context, midterm, 3)
  return { midterm }
})
