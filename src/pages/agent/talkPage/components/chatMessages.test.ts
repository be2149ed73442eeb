import { expect, it } from 'vitest'
import type { ChatRecord } from '@/api/agents/messages'
import {
  applyPiece,
  findStored,
  newAnswer,
  readableText,
  thinkingLabel,
  toShown,
  unconfirmedText,
} from './chatMessages'

it('adds each piece to the thinking or to the answer, and tells how long it thought', () => {
  const answer = newAnswer()
  const labels = [
    { botType: 'Reason', result: '先看' },
    { botType: 'Reason', result: '要求' },
    { botType: 'ReasonFinish', result: 3 },
    { botType: 'Bot', result: '# 观' },
    { botType: 'Bot', result: '潮' },
    { botType: 'Image', result: 'x' },
  ].map((piece) => {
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
  { content: '尾 |\n| 练习 | 5', startsLate: true, text: '' },
  { content: '尾 |\n\n小结', startsLate: true, text: '……\n\n小结' },
])('of $content one can read $text', ({ text, ...message }) => {
  expect(readableText({ ...newAnswer(), loading: true, ...message })).toBe(text)
})

const record: ChatRecord = {
  chatMsgList: [
    { id: '1', role: 1, content: '旧' },
    { id: '2', role: 1, content: '新' },
    { id: '3', role: 0, content: '问' },
    { id: '4', role: 1, content: null },
  ],
}

it.each([
  { answer: { id: '1' }, found: '旧' },
  { answer: { id: '1' }, replaced: '旧', found: undefined },
  { answer: { id: '4' }, found: undefined },
  { answer: { id: '5' }, found: undefined },
  { answer: { id: 2 as never }, found: '新' },
  { answer: {}, known: ['1', '4'], found: '新' },
  { answer: {}, known: ['1', '2', '4'], found: undefined },
])('of $answer the record has: $found', ({ answer, known = [], replaced, found }) => {
  const shown = known.map((id) => toShown({ id }))
  expect(findStored(record, toShown(answer), shown, replaced)?.content).toBe(found)
  expect(findStored(null, toShown(answer), shown)).toBeUndefined()
})

it.each([
  { what: 'on its way', after: [{ role: 1 }], text: '问' },
  { what: 'not sent, or without an answer', after: [], text: '问' },
  { what: 'not sent before another one', after: [{ role: 0 }, { id: '2', role: 1 }], text: '问' },
  { what: 'accepted', after: [{ id: '2', role: 1 }], text: undefined },
])('keeps a message that is $what: $text', ({ after, text }) => {
  const before = { id: '1', role: 0, content: '旧' }
  const messages = [before, { role: 0, content: '问' }, ...after].map(toShown)
  expect(unconfirmedText(messages)).toBe(text)
})
