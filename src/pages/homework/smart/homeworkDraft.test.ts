/*
 * Checks the homework form without mounting a page: how its title follows the subject, how a
 * stored homework fills it and what the teacher's preview shows. A fixed `now` is passed in, so
 * that titles and times are predictable.
 */
import { describe, expect, it } from 'vitest'
import type { ClassRecord } from '@/api/classes/classes'
import { formOfHomework, newForm, teacherPreviewOf } from './homeworkDraft'
import { chooseSubject, setSubject } from './subjects'

/**
 * Months count from 0, so this is 7 March, a Friday, in local time.
 */
const now = new Date(2025, 2, 7, 9, 45).getTime()
const classes = [
  { id: '3', name: '实验班', gradeStr: '三年级', classNum: '3班' },
  { id: '4', gradeStr: '三年级', classNum: '4班' },
] as ClassRecord[]

describe('the title', () => {
  it('follows the subject until the teacher types her own', () => {
    const form = newForm('语文', now)
    expect(form.taskTitle).toBe('03月07日(周五)语文任务')
    chooseSubject(form, '数学', now)
    expect(form.taskTitle).toBe('03月07日(周五)数学任务')

    // The default title, typed again, is no title of her own.
    form.isHomeworkNameTouched = true
    chooseSubject(form, '书法', now)
    expect(form).toMatchObject({
      taskTitle: '03月07日(周五)书法任务',
      isHomeworkNameTouched: false,
    })
    // "书法" is not among the fixed subjects, so choosing it appended it.
    expect(form.subjectList.at(-1)).toBe('书法')

    Object.assign(form, { taskTitle: '口算', isHomeworkNameTouched: true })
    chooseSubject(form, '数学', now)
    expect(form.taskTitle).toBe('口算')
  })

  it('stays when a reference answer brings its subject', () => {
    const form = newForm('语文', now)
    setSubject(form, '数学')
    expect(form).toMatchObject({ currentSubject: '数学', taskTitle: '03月07日(周五)语文任务' })
  })
})

it('reads a stored homework with fields missing', () => {
  // With `classIds` missing, the single `classId` becomes the list; a missing name gives an empty
  // title, not the default one.
  const form = formOfHomework({ id: '1', classId: '4', subject: '书法', attachFiles: null }, now)
  expect(form).toMatchObject({
    taskTitle: '',
    currentSubject: '书法',
    classIds: ['4'],
    attachFiles: [],
    scoreSetting: 'REFERENCE_SCORE',
    uploadAnswerConfig: { viewAnswerTime: 2, questionId: '' },
    settings: { publishTime: '立即发布', deadlineTime: '', reminderEnabled: false },
  })
})

it('shows the teacher a homework without a title or a task', () => {
  // The ids are in reverse on purpose: the names come out in the order of `classes`.
  const form = { ...newForm('语文', now), taskTitle: '', classIds: ['4', '3'] }
  expect(teacherPreviewOf(form, classes, now)).toMatchObject({
    title: '作业',
    requirement: '暂无作业要求',
    className: '实验班-三年级3班、三年级4班',
    deadline: null,
    publishTime: '2025-03-07 09:45:00',
  })
})
