import { expect, it } from 'vitest'
import { publicationFigures, remindText, visibleConfigOf } from './publication'

it('counts who has the results, and who still lacks them', () => {
  const counts = {
    published: 5,
    viewed: 7,
    pending_review: 1,
    grading: 2,
    failed: 1,
    unassigned: 1,
  }
  expect(publicationFigures({ counts })).toEqual({
    sent: 12,
    viewed: 7,
    notReady: 5,
    toReview: 1,
    toFollow: 3,
  })
  expect(publicationFigures({}).notReady).toBe(0)
})

it('hides what the stored choice lacks', () => {
  const hidden = { questionScores: false, annotatedImages: false, comments: false }
  expect(visibleConfigOf({ visibleConfig: { totalScore: true } })).toEqual({
    totalScore: true,
    ...hidden,
    classAverage: false,
  })
  expect(visibleConfigOf({})).toMatchObject({ comments: true, classAverage: false })
})

it.each([
  [{ targetCount: 0 }, '家长都已查看'],
  [{ targetCount: 10, successCount: 8, skipCount: 2 }, '已提醒 8 位家长，2 位未关注服务号'],
  [{ targetCount: 3, successCount: 3, skipCount: 0 }, '已提醒 3 位家长'],
])('after reminding, %j is told as %s', (result, text) => {
  expect(remindText(result)).toBe(text)
})
