/*
 * Checks what a preview makes of stored forms: the names of the chosen classes, the pages of a
 * smart homework and the attachments of a common one. The forms are partial on purpose, so the
 * fallback texts and missing lists are covered too.
 */
import { expect, it } from 'vitest'
import { commonHomeworkView, formatSelectedClassNames, smartHomeworkView } from './pupilView'

const classList = [
  { id: '1', name: '火箭班', gradeStr: '三年级', classNum: '2班' },
  { id: '2', name: '', gradeStr: '三年级', classNum: '3班' },
  { id: '3', name: '兴趣班', gradeStr: '', classNum: '' },
]

// Ids match as numbers or strings, and the names follow `classList`, not the order of choosing.
// The second case falls back to `checkboxValue`.
it.each([
  [{ classIds: [2, '1'] }, '火箭班-三年级2班、三年级3班'],
  [{ classIds: [], checkboxValue: ['3'] }, '兴趣班'],
  [{}, ''],
])('names the classes of %o', (chosen, names) => {
  expect(formatSelectedClassNames({ ...chosen, classList })).toBe(names)
})

it.each([
  ['merged', ['attachment.jpg']],
  ['separate', ['homework.jpg']],
] as const)('shows the pages of a homework, but no answers: %s', (answerMode, pages) => {
  const uploadAnswerConfig = {
    answerMode,
    homeworkAnswer: ['with-answers.jpg'],
    attachment: ['attachment.jpg', ''],
    homework: ['homework.jpg'],
    answer: ['answer.jpg'],
  }
  const { title, attachments } = smartHomeworkView({ taskTitle: '', uploadAnswerConfig })
  expect(title).toBe('未命名作业')
  expect(attachments.map(({ url }) => url)).toEqual(pages)
})

// The video without a file is dropped before numbering, so the next one is 视频1. The recording
// falls back to its local file, and 75.9 seconds become 75.
it('lists the attachments of a homework by kind, and leaves out what has no file', () => {
  const { attachments } = commonHomeworkView({
    fileAttachmentList: [{ url: 'a.pdf', name: '练习.pdf' }],
    videoAttachmentList: [{ name: '没有上传' }, { url: 'a.mp4' }],
    voiceAttachmentList: [{ url: '', localUrl: 'tmp/a.mp3', duration: 75.9 }],
    homeworkPhotoList: [{ imgUrl: 'a.jpg' }],
  })
  expect(attachments).toEqual([
    { type: 'IMAGE', url: 'a.jpg', name: '图片1' },
    { type: 'AUDIO', url: 'tmp/a.mp3', name: '录音1', duration: 75 },
    { type: 'VIDEO', url: 'a.mp4', name: '视频1' },
    { type: 'ELECTRONIC_FILE', url: 'a.pdf', name: '练习.pdf' },
  ])
})
