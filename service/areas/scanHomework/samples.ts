/*
 * Fills the service with example data for scanned homework: rule templates of the sample teacher,
 * and two pieces of homework with the works handed in for them. Both samples are functions of the
 * context, so their data and times belong to the service that they are given. The `completion`
 * rule serves twice, as a template and as the rule of the first homework, whose works take their
 * codes from its items.
 */
import type { ScanRuleTemplate } from '@/api/scanHomework/scanHomework'
import { daysAgo, defineSample } from '@service/core/samples'
import type { SchoolClass } from '@service/school/classes'
import { givenTo, handedIn, sampleAccounts, sampleClasses } from '@service/school/samples'
import { scanHomework, scanWorks, type ScanDetails } from './homework'
import { ruleTemplates } from './rules'

const completion: ScanRuleTemplate = {
  ruleCode: 'completion',
  ruleName: '作业完成评价',
  ruleItems: [
    { itemCode: 'lv1', itemName: '优秀', points: 5, sort: 1 },
    { itemCode: 'lv2', itemName: '良好', points: 3, sort: 2 },
    { itemCode: 'lv3', itemName: '需订正', points: 0, sort: 3 },
    { itemCode: 'lv4', itemName: '补交', points: -2, sort: 4 },
  ],
}

export const sampleRuleTemplates = defineSample((context) => {
  const { id: teacherId } = sampleAccounts(context).teacher
  const templates = [
    completion,
    {
      ruleName: '书写评价',
      ruleItems: [
        { itemName: '工整', points: 2.5, sort: 1 },
        { itemName: '潦草', points: -1, sort: 2 },
      ],
    },
  ]
  return ruleTemplates(context.state).set(teacherId, { teacherId, templates })
})

interface SampleScan extends ScanDetails {
  name: string
  /** Days since it was created. */
  age: number
  submitted: number
  graded: number
}

export const sampleScanHomework = defineSample((context) => {
  const { sunflowers, poplars } = sampleClasses(context)

  function add(schoolClass: SchoolClass, { name, age, submitted, graded, ...details }: SampleScan) {
    const then = daysAgo(context, age)
    const homework = scanHomework.add(then, { ...givenTo(schoolClass), name, details })
    // Without a rule the list is empty and the works get no itemCode. With `completion`, index % 3
    // runs through lv1, lv2 and lv3 and starts again at index 3, so lv4 is not used.
    const items = details.rule?.ruleItems ?? []
    // Of 20 works with 17 graded, indexes 0 to 16 are corrected and 17 to 19 are only submitted.
    handedIn(then, homework, submitted).forEach((place, index) => {
      scanWorks(context.state).add({
        ...place,
        status: index < graded ? 'Corrected' : 'Submitted',
        itemCode: items[index % 3]?.itemCode ?? undefined,
      })
    })
    return homework
  }

  return {
    copybook: add(sunflowers, {
      name: '生字抄写本（第三单元）',
      content: '抄写第三单元的生字，每个字写三遍并组两个词。',
      rule: completion,
      age: 3.2,
      submitted: 38,
      graded: 38,
    }),
    workbook: add(poplars, {
      name: '课堂作业本第12页',
      content: '',
      rule: null,
      age: 6.5,
      submitted: 20,
      graded: 17,
    }),
  }
})
