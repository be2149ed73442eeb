/*
 * Checks how `toSubmission` reads one pupil's work from records of varying shape, where the score,
 * text, files and comments may each sit in several places, as objects or as JSON text. The tables
 * feed in small records and compare only the fields named, so each row isolates one rule of
 * precedence or one fallback.
 */
import { describe, expect, it } from 'vitest'
import type { CommonWorkRecord } from '@/api/smartGrading/commonWorks'
import { toSubmission } from './submission'

const photo = { url: 'https://a.cn/1.jpg', type: 'IMAGE' }
/**
 * Its type is given in Chinese; the comment cases expect it to come out as "AUDIO".
 */
const voice = { url: 'https://a.cn/2.mp3', type: '录音', name: '朗读', duration: 9 }
/**
 * Position 3 becomes the key "3" when a record has neither an answer id nor a student id.
 */
const expectRead = (record: CommonWorkRecord) => expect(toSubmission(record, 3))
const addresses = (record: CommonWorkRecord) => toSubmission(record, 3).files.map(({ url }) => url)

describe('a score and an answer', () => {
  // The result goes before the record, but its null score falls back to 90. A score of 0 survives
  // because values become text before empty ones are skipped. The flag differs: 0 in the result
  // beats true in the record, since only null and undefined fall through. "2025" is valid JSON but
  // no record, so the text itself is kept.
  it.each<[CommonWorkRecord, object]>([
    [{}, { key: '3', score: '', content: '', files: [], isExcellent: false, isCommented: false }],
    [{ studentId: 7 }, { key: '7', answerId: '', studentId: '7' }],
    [
      { answerId: 5, studentId: 7, score: 0 },
      { key: '5', score: '0' },
    ],
    [
      { score: 'B', correctResult: { score: 'A', scoreMode: 'AB_SCORE' } },
      { score: 'A', scoreMode: 'AB_SCORE' },
    ],
    [
      { score: 90, correctResult: '{"score":null,"isExcellent":"Yes"}' },
      { score: '90', isExcellent: true },
    ],
    [
      { isExcellent: 1, correctResult: 'broken' },
      { isExcellent: true, content: '' },
    ],
    [{ isExcellent: true, correctResult: { isExcellent: 0 } }, { isExcellent: false }],
    [{ answer: '写在这里' }, { content: '写在这里' }],
    [{ answer: '2025' }, { content: '2025' }],
    [{ answer: '{"answerContent":"JSON"}' }, { content: 'JSON' }],
    [{ answerContent: '自己的', answer: { content: '别的' } }, { content: '自己的' }],
    [{ submitTime: '2025-03-07T08:05:09' }, { submitTime: '2025-03-07 08:05' }],
  ])('%j', (record, read) => expectRead(record).toMatchObject(read))

  // The first list that yields files wins, and lists are not joined: the voice in the first row is
  // ignored. An empty list, as in the third row, does not end the search.
  it.each<[string, CommonWorkRecord]>([
    ['the result', { correctResult: { files: [photo] }, answerAttachFiles: [voice] }],
    ['the result as text', { correctResult: JSON.stringify({ attachFiles: [photo] }) }],
    ['the record', { correctResult: { score: 'A', files: [] }, answerAttachFiles: [photo] }],
    ['the answer', { correctResult: { score: 'A' }, answer: { files: [photo] } }],
    ['the answer as text', { answer: JSON.stringify({ attachments: [photo] }) }],
  ])('finds the files in %s', (_, record) => expect(addresses(record)).toEqual([photo.url]))
})

describe('comments', () => {
  // A comment's inner body wins over the text around it, so "第一" is shown, not "外面". The single
  // comment is used only when no listed one has text or files. It may borrow the work's id, 5, but
  // never the pupil's, 7; a listed comment borrows neither and keeps an empty id.
  it.each<[string, CommonWorkRecord, object[]]>([
    [
      'in a list, each with its author',
      {
        comments: [
          { id: 1, userNickname: '王老师', content: '好' },
          { id: 2, content: '', comment: { userNickname: '李老师', content: '工整' } },
          { id: 3, content: '书写工整' },
        ],
      },
      [
        { id: '1', author: '王老师', content: '好' },
        { id: '2', author: '李老师', content: '工整' },
        { id: '3', author: '', content: '书写工整' },
      ],
    ],
    [
      'with a body of their own, in order, without empty ones',
      {
        comments: [
          { id: 'a', comment: { content: '第一' }, content: '外面' },
          { id: 'b', comment: { content: ' ', attachFiles: [] } },
          { id: 'c', comment: '{"files":[{"url":"https://a.cn/2.mp3","type":"AUDIO"}]}' },
        ],
      },
      [
        { id: 'a', content: '第一', files: [] },
        { id: 'c', content: '', files: [{ type: 'AUDIO' }] },
      ],
    ],
    [
      'without an id: it cannot be deleted',
      { answerId: 5, studentId: 7, comments: [{ answerId: 5, content: '好' }] },
      [{ id: '' }],
    ],
    [
      'in the result, when the list has nothing to show',
      {
        comments: [{}],
        correctResult: { comment: { id: 9, userNickname: '王老师', content: '好' } },
        teacherComment: '旧',
      },
      [{ id: '9', author: '王老师', content: '好' }],
    ],
    [
      'in the record itself, where the work stands for it',
      { answerId: 5, studentId: 7, teacherComment: '好', teacherCommentAttachFiles: [voice] },
      [{ id: '5', content: '好', files: [{ name: '朗读', type: 'AUDIO', duration: 9 }] }],
    ],
    [
      'of a pupil without a work: the pupil does not stand for it',
      { studentId: 7, teacherComment: '好' },
      [{ id: '' }],
    ],
  ])('%s', (_, record, comments) => {
    // Arrays must match in length too, so an empty comment that slipped through would fail here.
    expectRead(record).toMatchObject({ comments, isCommented: true })
  })

  // The status is trimmed and compared in upper case, and it counts even with no comment to show.
  it.each([' reviewed ', '已点评', 'Commented'])('the status %s says that there is one', (status) =>
    expectRead({ status }).toMatchObject({ comments: [], isCommented: true }),
  )
})
