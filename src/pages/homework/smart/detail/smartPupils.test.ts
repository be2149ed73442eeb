/*
 * Checks the plain functions behind the class page: how a pupil's entry is read, what each status
 * permits, and under which headings the pictures of a reference answer appear. The last test runs
 * a preview through the same headings, so that both agree on the form of the record.
 */
import { expect, it } from 'vitest'
import type { SmartPupilRecord } from '@/api/smartGrading/smartSubmissions'
import { normalizeAnswerConfig } from '@/components/smartGrading/answerConfig'
import { answerSections } from './answerSections'
import { previewedHomework } from './previewedHomework'
import {
  isBatchSelectable,
  isExcellentEligible,
  isGradedStatus,
  toSmartPupil,
  type SmartPupil,
} from './smartPupils'

/**
 * A graded pupil by default; the fields given come last and override that.
 */
const record = (fields: object) =>
  toSmartPupil({ studentId: '1', status: 'Corrected', ...fields } as SmartPupilRecord)

it('reads the entry of a pupil in each form that the service sends', () => {
  // Pages come as plain addresses or as objects, and one without an address is dropped.
  const pages = ['a', { imgUrl: 'b' }, {}]
  // A score of '0' must become the number 0 and not count as missing.
  const graded = { scoring_summary: { score: '0' }, userImgAnswerList: pages }
  expect(record({ answerId: '9', isExcellent: '1', correctResult: graded })).toMatchObject({
    answerId: '9',
    userScore: 0,
    isExcellent: true,
    pictures: ['a', 'b'],
  })
  // Without a score the result is null, which keeps it apart from a real zero.
  expect(record({ correctResult: { scoring_summary: {} } }).userScore).toBeNull()
  // Whoever hasn't submitted has no work, even if the service sends an id.
  expect(record({ status: 'UnSubmit', answerId: '0' }).answerId).toBeUndefined()
})

// The three meanings differ in two places: a failed grading can be selected but not be excellent,
// and a commented work the other way round.
it.each([
  // Status, may be excellent, counts as graded, can be selected for other actions.
  ['Corrected', true, true, true],
  ['Checked', true, true, true],
  ['CorrectFailed', false, true, true],
  ['Commented', true, true, false],
  ['已审核', true, true, false],
  ['Uploaded', false, false, false],
  ['WaitingTemplate', false, false, false],
  ['UnSubmit', false, false, false],
])('what can be done with a work that is %s', (status, excellent, graded, selectable) => {
  const pupil = { status } as SmartPupil
  expect([isExcellentEligible(pupil), isGradedStatus(pupil), isBatchSelectable(pupil)]).toEqual([
    excellent,
    graded,
    selectable,
  ])
})

/**
 * One picture in each form in which an address may come: `imgUrl`, a bare string and `url`.
 */
const [sheet, answers, empty] = [[{ imgUrl: 'sheet' }], ['answers'], [{ url: 'empty' }]]

// Type 0 shows the merged files as the answer, and so does a missing type that has them. Type 1
// leaves merged files out, so the last case shows no section at all.
it.each([
  [0, { mergeFiles: sheet, attachFiles: empty }, ['参考答案 sheet', '原卷 empty']],
  [undefined, { mergeFiles: sheet }, ['参考答案 sheet']],
  [1, { homeworkFiles: sheet, answerFiles: answers }, ['原卷 sheet', '参考答案 answers']],
  [1, { answerFiles: answers, attachFiles: empty }, ['参考答案 answers', '原卷 empty']],
  [1, { mergeFiles: sheet }, []],
])('shows the pictures of a reference answer of type %s: %o', (type, source, sections) => {
  const shown = answerSections({ type, contentJson: { source } } as never)
  expect(shown.map(({ title, pictures }) => `${title} ${pictures}`)).toEqual(sections)
})

it('previews a homework with the answer that was chosen, or else with its own pictures', () => {
  const preview = {
    title: '',
    subject: '语文',
    requirement: '暂无作业要求',
    className: '一班',
    deadline: null,
    publishTime: '2026-03-05 08:00:00',
    attachFiles: [],
  }
  // Separate pictures must end up under two headings, as they do for a published homework.
  const own = normalizeAnswerConfig({ answerMode: 'separate', homework: ['a'], answer: ['b'] })
  const homework = previewedHomework({ ...preview, uploadAnswerConfig: own })
  // The empty title is replaced by the general name 作业.
  expect(homework).toMatchObject({ name: '作业', description: '暂无作业要求' })
  expect(answerSections(homework.questionVO)).toEqual([
    { title: '原卷', pictures: ['a'] },
    { title: '参考答案', pictures: ['b'] },
  ])
  const questionVO = { id: '7' }
  const chosen = { ...preview, uploadAnswerConfig: { ...own, questionVO } }
  // The chosen answer is passed on as the same object, so the teacher's own pictures play no part.
  expect(previewedHomework(chosen).questionVO).toBe(questionVO)
})
