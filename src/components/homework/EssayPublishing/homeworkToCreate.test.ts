/*
 * Checks what a homework takes from a question, from a general standard with a full score and from
 * one without.
 */
import { expect, it } from 'vitest'
import { generalStandard } from '@/components/questions/standard'
import { homeworkToCreate } from './homeworkToCreate'

const general = { ...generalStandard(), wordNum: 300, style: 'Narration' }
/**
 * With a full score, these leftovers must vanish from the created question, as must the grade and
 * the word count and style set in `general`.
 */
const leftOver = { correctRequest: '写出秋天的颜色', questionType: 'Full_Prompt' as const }
/**
 * Its type isn't the general one, so it is passed on whole, and the typed name is ignored.
 */
const question = { ...general, ...leftOver, type: 2 as const, id: '7', name: '秋游趣事' }
const named = { name: '周末作文', subject: 'English' }

it.each([
  ['a question brings its own name and language', question, { questionInfo: question }],
  [
    'a full score alone becomes a question without any demands',
    { ...general, ...leftOver, grade: 'GRADE_4', gradeStr: '四年级' },
    {
      ...named,
      questionInfo: {
        ...general,
        subject: 'English',
        style: 'Other',
        wordNum: null,
        wordNumMax: null,
      },
    },
  ],
  ['no score, no question', { ...general, score: null }, { ...named, questionInfo: null }],
])('%s', (_, standard, homework) => {
  expect(homeworkToCreate(standard, '周末作文', 'English')).toEqual(homework)
})
