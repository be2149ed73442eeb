/*
 * Checks the pure helpers that turn attachments into what is sent and what is shown, including
 * names, badges and voice lengths.
 */
import { expect, it } from 'vitest'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import {
  documentBadge,
  normaliseVoiceDuration,
  timeText,
  toAttachFiles,
  toShownFiles,
} from './attachFiles'

it('sends the uploaded files by kind, each with a name', () => {
  const files: AttachFile[] = [
    { type: 'ELECTRONIC_FILE', url: 'https://a.cn/1.pdf', name: '报告.pdf', size: 7 },
    { type: 'VIDEO', url: 'https://a.cn/1.mp4', name: '朗读.mp4' },
    { type: 'VIDEO', url: 'https://a.cn/2.mp4' },
    { type: 'AUDIO', url: 'https://a.cn/1.mp3', name: '录音1', duration: 2.5 },
    { type: 'AUDIO', url: 'tmp/1/录音.mp3', name: '录音2', duration: 3 },
    { type: 'IMAGE', url: 'https://a.cn/%E9%A2%98.jpg?x=1', width: 9 },
    { type: 'IMAGE', url: 'https://a.cn/%E9' },
  ]
  // Kinds come out as pictures, audio, video, then documents. The recording under tmp has not been
  // uploaded and is left out, and size and width are dropped. A picture without a name takes it
  // from its decoded address; '%E9' alone cannot be decoded, so that one is named by its position,
  // 图片2.
  expect(toAttachFiles(files)).toEqual([
    { type: 'IMAGE', url: 'https://a.cn/%E9%A2%98.jpg?x=1', name: '题.jpg' },
    { type: 'IMAGE', url: 'https://a.cn/%E9', name: '图片2' },
    { type: 'AUDIO', url: 'https://a.cn/1.mp3', name: '录音1', duration: 3 },
    { type: 'VIDEO', url: 'https://a.cn/1.mp4', name: '朗读.mp4' },
    { type: 'VIDEO', url: 'https://a.cn/2.mp4', name: '视频' },
    { type: 'ELECTRONIC_FILE', url: 'https://a.cn/1.pdf', name: '报告.pdf' },
  ])
})

it.each([
  [{ type: ' 图片 ' }, 'IMAGE', false],
  [{ type: '签名' }, 'IMAGE', true],
  [{ type: 'IMAGE', originalType: 'signature' }, 'IMAGE', true],
  [{ type: 'voice' }, 'AUDIO', false],
  [{ type: 'file' }, 'ELECTRONIC_FILE', false],
  [{ type: null }, 'ELECTRONIC_FILE', false],
])('shows the file %j as %s', (file, type, isSignature) => {
  // The null entry and the one without an address are dropped but still counted, so the file left
  // is named 附件3.
  const shown = toShownFiles([null, { type: 'IMAGE' }, { ...file, url: 'https://a.cn/' }], '附件')
  expect(shown).toMatchObject([{ type, isSignature, name: '附件3' }])
})

// A name that is not empty decides alone: '无' has no ending, and the pdf in its address is not
// consulted. Queries are ignored and case does not matter.
it.each([
  [{ name: '报告.PDF?v=2', url: '' }, 'pdf', 'PDF'],
  [{ name: '', url: 'https://a.cn/x.docx?y=a.pdf' }, 'doc', 'DOC'],
  [{ name: '名单.csv', url: 'https://a.cn/x.pdf' }, 'txt', 'FILE'],
  [{ name: '无', url: 'https://a.cn/x.pdf' }, 'txt', 'FILE'],
  [{ name: '笔记.txt', url: '' }, 'txt', 'TXT'],
])('%o has the badge of a %s file', (file, kind, label) => {
  expect(documentBadge(file)).toEqual({ kind, label })
})

// The stored length rounds 75.9 up to 76, while the text cuts it to 01:15. Minutes run past 59, so
// 6000 seconds read 100:00. Negative and non-finite lengths become 0.
it.each([
  [0.4, 1, '00:00'],
  [75.9, 76, '01:15'],
  [6000, 6000, '100:00'],
  [-3, 0, '00:00'],
  [NaN, 0, '00:00'],
  [Infinity, 0, undefined],
])('%s seconds', (value, whole, text) => {
  expect(normaliseVoiceDuration(value)).toBe(whole)
  if (text) expect(timeText(value)).toBe(text)
})
