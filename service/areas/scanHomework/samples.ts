import { daysAgo, defineSample } from '@service/core/samples'
import type { SchoolClass } from '@service/school/classes'
import { givenTo, handedIn, sampleClasses } from '@service/school/samples'
import { scanHomework, scanWorks } from './homework'

interface SampleScan {
  name: string
  /** Days since it was created. */
  age: number
  submitted: number
  graded: number
}

export const sampleScanHomework = defineSample((context) => {
  const { sunflowers, poplars } = sampleClasses(context)

  function add(schoolClass: SchoolClass, { name, age, submitted, graded }: SampleScan) {
    const then = daysAgo(context, age)
    const homework = scanHomework.add(then, { ...givenTo(schoolClass), name, details: null })
    handedIn(then, homework, submitted).forEach((place, index) => {
      scanWorks(context.state).add({ ...place, status: index < graded ? 'Corrected' : 'Submitted' })
    })
    return homework
  }

  return {
    copybook: add(sunflowers, {
      name: '生字抄写本（第三单元）',
      age: 3.2,
      submitted: 38,
      graded: 38,
    }),
    workbook: add(poplars, { name: '课堂作业本第12页', age: 6.5, submitted: 20, graded: 17 }),
  }
})
