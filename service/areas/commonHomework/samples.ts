import { daysAgo, defineSample } from '@service/core/samples'
import type { NewHomework } from '@service/school/homework/kinds'
import { givenTo, handedIn, inDays, sampleClasses } from '@service/school/samples'
import { commonHomework, commonWorks } from './homework'

export const sampleCommonHomework = defineSample((context) => {
  const { sunflowers, poplars, fifthGrade } = sampleClasses(context)

  function add(age: number, fields: Omit<NewHomework<null>, 'details'>, submitted: number) {
    const homework = commonHomework.add(daysAgo(context, age), { ...fields, details: null })
    for (const place of handedIn(daysAgo(context, age / 2), homework, submitted)) {
      commonWorks(context.state).add({ ...place, status: 'Submitted' })
    }
    return homework
  }
  const due = (days: number) => ({ deadline: inDays(context, days) })

  return {
    open: add(0.3, { ...givenTo(poplars), ...due(1), name: '给家里的长辈讲一个成语故事' }, 9),
    scheduled: add(
      0.6,
      {
        ...givenTo(poplars),
        ...due(4),
        name: '预习《爬山虎的脚》',
        publishTime: inDays(context, 1),
      },
      0,
    ),
    complete: add(3.6, { ...givenTo(sunflowers), ...due(3), name: '朗读《走月亮》并录音' }, 42),
    closed: add(9.5, { ...givenTo(fifthGrade), ...due(-6), name: '整理一张家乡名胜的资料卡' }, 28),
  }
})
