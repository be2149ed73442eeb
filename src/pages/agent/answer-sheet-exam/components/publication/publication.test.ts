/*
 * Tests what a teacher is told and asked when results go to parents, using plain state objects.
 * Counts are summed into figures, and the figures choose the sentences. Submissions are grouped by
 * pupil, and a group with results still to be sent leads to a question.
 */
import { expect, it } from 'vitest'
import type { PublishedSubmission } from '@/api/answerCards/examPublication'
import {
  doubledSubmissions,
  publicationFigures,
  publishedText,
  publishQuestions,
  remindText,
  visibleConfigOf,
} from './publication'

it('counts who has the results, and who still lacks them', () => {
  const counts = {
    published: 5,
    viewed: 7,
    pending_review: 1,
    grading: 2,
    failed: 1,
    unassigned: 1,
  }
  // A viewed result was also sent: 5 + 7 = 12. The other four states make 1 + 2 + 1 + 1 = 5, which
  // splits into 3 to follow and 2 stuck.
  expect(publicationFigures({ counts })).toEqual({
    sent: 12,
    viewed: 7,
    notReady: 5,
    toReview: 1,
    toFollow: 3,
    stuck: 2,
  })
  expect(publicationFigures({}).notReady).toBe(0)
})

// A figure of 0 drops its sentence, and the hint about sharing appears only once something was
// sent.
it.each([
  [{ published: 5, viewed: 7 }, '已有 12 份发给家长。可以把成绩分享到班级群提醒家长查看。'],
  [{ unassigned: 7 }, '还没有家长收到成绩。7 份待归类或需处理，请到扫描页的「明细」中查看。'],
  [{ grading: 2 }, '还没有家长收到成绩。还有 2 份在批改或待复核，完成后会自动发给家长。'],
])('after publishing, %j is told as %s', (counts, text) => {
  expect(publishedText({ counts })).toBe(text)
})

it('asks before parents get two results, of which one may be a classmate’s', () => {
  const card = (studentNo: string, studentName: string, state: PublishedSubmission['state']) => ({
    submissionId: '',
    studentNo,
    studentName,
    state,
  })
  const submissions = [
    card('01', '李明', 'ready'),
    card('01', '李明', 'grading'),
    // Both were told apart by hand.
    card('02', '王芳', 'ready'),
    card('02', '赵一', 'ready'),
    // A card that failed was photographed again.
    card('03', '张三', 'failed'),
    card('03', '张三', 'ready'),
    card('88', '', 'unassigned'),
    card('88', '', 'unassigned'),
    // Both are with the parents.
    card('05', '周五', 'viewed'),
    card('05', '周五', 'published'),
  ]
  // Number and name together identify a pupil, so the two cards with "02" stay apart. Failed and
  // unassigned cards get an empty key, which never matches. Both cards of a pair are kept, hence
  // each name twice.
  const doubled = [...doubledSubmissions({ submissions })].map(({ studentName }) => studentName)
  expect(doubled).toEqual(['李明', '李明', '周五', '周五'])
  // 周五 has two cards as well, but both are sent, so the question names only 李明. With nothing to
  // review, no second question follows.
  const [question, ...others] = publishQuestions({ submissions })
  expect(question.content).toMatch(/^李明的家长会收到多份成绩/)
  expect(others).toEqual([])
  // Without its first card, 李明 has a single one left.
  expect(publishQuestions({ submissions: submissions.slice(1) })).toEqual([])
  // The other one has been sent, and no answer of hers would hold this one back.
  const late = [card('01', '李明', 'published'), card('01', '李明', 'grading')]
  // `published: true` makes the card in grading count as settled; without it, the question would
  // come.
  expect(publishQuestions({ published: true, submissions: late })).toEqual([])
})

it('hides what the stored choice lacks', () => {
  const hidden = { questionScores: false, annotatedImages: false, comments: false }
  // Once a choice is stored, only an explicit true shows a part.
  expect(visibleConfigOf({ visibleConfig: { totalScore: true } })).toEqual({
    totalScore: true,
    ...hidden,
    classAverage: false,
  })
  expect(visibleConfigOf({})).toMatchObject({ comments: true, classAverage: false })
})

// A target count of 0 or none ends the text early, and a skip count of 0 leaves out its half.
it.each([
  [{ targetCount: 0 }, '家长都已查看'],
  [{ targetCount: 10, successCount: 8, skipCount: 2 }, '已提醒 8 位家长，2 位未关注服务号'],
  [{ targetCount: 3, successCount: 3, skipCount: 0 }, '已提醒 3 位家长'],
])('after reminding, %j is told as %s', (result, text) => {
  expect(remindText(result)).toBe(text)
})
