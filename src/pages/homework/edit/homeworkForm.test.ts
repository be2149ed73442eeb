/*
 * Checks the way from a stored homework to the editor's form and back to the record that is sent.
 * Each test fills a form with formOf and hands it to changedHomework together with the same stored
 * record, whose other fields have to survive.
 */
import { expect, it } from 'vitest'
import type { EssayHomeworkRecord } from '@/api/homework/homework'
import type { EssayQuestion } from '@/api/questions/questions'
import { changedHomework, formOf } from './homeworkForm'

const publish = {
  publishTime: null,
  deadline: '2026-03-06 22:00:00',
  remindTime: null,
  settings: { enableHomeworkReward: true, allowResubmit: false },
}
const question: EssayQuestion = {
  id: '7',
  name: '秋游趣事',
  subject: 'Chinese',
  grade: 'GRADE_4',
  gradeStr: '四年级',
  style: 'Narration',
  questionType: 'Open_Prompt',
  writingRequest: '写一个场面',
  wordNum: 300,
  wordNumMax: 500,
  score: 40,
}
const homework: EssayHomeworkRecord = {
  id: '1',
  name: '周末作文',
  createTime: '2026-03-05 08:00:00',
  classId: '3',
  subject: 'English',
  questionInfo: null,
}

it('sends the whole record, with the limit that was removed', () => {
  // The extra field is one that the types don't know; it has to be sent back as well.
  const stored = { ...homework, questionInfo: question, unknown: 1 }
  const form = formOf(stored)
  form.name = '秋天'
  form.prompt.question.wordNumMax = null
  expect(changedHomework(stored, { ...form, publish })).toMatchObject({
    ...stored,
    ...publish,
    name: '秋天',
    questionInfo: { ...question, wordNumMax: null, clearWordNumMax: true },
  })
})

it('keeps the time at which the pupils have got the homework meanwhile, and reminds nobody again', () => {
  const stored = { ...homework, publishTime: '2026-03-05 08:00:00' }
  const remindTime = '2026-03-06 21:00:00'
  // The form still plans a far later time, so the stored publishTime has to win, and the reminder
  // has to become null as in publish.
  const later = { ...publish, publishTime: '2999-03-05 08:00:00', remindTime }
  const changed = changedHomework(stored, { ...formOf(stored), publish: later })
  expect(changed).toMatchObject({ ...publish, publishTime: stored.publishTime })
})

it('gives a homework without a question the one that is shown', () => {
  // The question is null here, so its values come from the general standard. The form holds the
  // score as the text '30', the record as the number 30.
  const form = formOf(homework)
  expect(form.prompt.question.score).toBe('30')
  expect(changedHomework(homework, form).questionInfo).toMatchObject({
    subject: 'English',
    score: 30,
    grade: null,
    correctRequest: null,
    writingRequest: null,
  })
})
