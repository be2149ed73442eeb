/*
 * Checks how the pieces of an answer build up a message and how much of an unfinished one is
 * shown. A table without its complete separator row, or a tag cut short, is held back while the
 * answer is loading.
 */
import { expect, it } from 'vitest'
import { applyPiece, readableText, thinkingLabel, type ShownMessage } from './chatMessages'

it('adds each piece to the thinking or to the answer, and tells how long it thought', () => {
  const answer: ShownMessage = {}
  const labels = [
    { botType: 'Reason', result: '先看' },
    { botType: 'Reason', result: '要求' },
    { botType: 'ReasonFinish', result: 3 },
    { botType: 'Bot', result: '# 观' },
    { botType: 'Bot', result: '潮' },
    { botType: 'Image', result: 'x' },
  ].map((piece) => {
    // Changes the message in place, so each label reflects all pieces so far; the unknown 'Image'
    // adds nothing.
    applyPiece(answer, piece)
    return thinkingLabel(answer)
  })
  const thought = '已深度思考 用时(3)秒'
  expect(labels).toEqual(['思考中...', '思考中...', thought, thought, thought, thought])
  expect(answer).toMatchObject({ reason: '先看要求', isReason: true, content: '# 观潮' })
})

it.each([
  { content: '课时\n\n| 环节 | 时', text: '课时\n\n' },
  { content: '课时\n\n| 环节 |\n| --', text: '课时\n\n' },
  { content: '| 环节 |\n| -- |\n| 导入<b', text: '| 环节 |\n| -- |\n| 导入' },
  { content: '3 <', loading: false, text: '3 <' },
])('of $content one can read $text', ({ text, ...message }) => {
  // A case's own loading overrides the default, which is how the last one keeps its '<'.
  expect(readableText({ loading: true, ...message })).toBe(text)
})
