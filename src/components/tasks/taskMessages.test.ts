/*
 * Merges one message into a fresh record with the id 7 per row. The last column has the fields
 * that are to differ afterwards, so an empty object stands for a message that changes nothing.
 */
import { expect, it } from 'vitest'
import { mergeTaskUpdate, type TaskMessageName } from './taskMessages'

it.each<[TaskMessageName, object | undefined, object]>([
  [
    'updateHomeworkItem',
    {
      homeworkId: 7,
      id: 7,
      isReload: true,
      name: '',
      publishTime: null,
      submitNum: 0,
      late: false,
    },
    { submitNum: 0, late: false },
  ],
  ['updateHomeworkItem', { homeworkId: 7, className: '火箭班', submitNum: 3 }, { submitNum: 3 }],
  ['updateHomeworkItem', { homeworkId: '8', name: '别的作业' }, {}],
  ['updateHomeworkItem', { name: '没有编号' }, { name: '没有编号' }],
  ['updateHomeworkItem', undefined, {}],
  ['reloadPage', { isReload: true, homeworkId: '7', name: '新名称' }, { name: '新名称' }],
  ['reloadPage', { isReload: true, homeworkId: '7', deadline: null }, { deadline: null }],
  ['reloadPage', { homeworkId: '7', name: '没有保存' }, {}],
  ['updateCheckin', { title: '晨读', endDate: '' }, { title: '晨读' }],
  ['reload', { id: '8', title: '别的打卡' }, {}],
  [
    'scanWorkChanged',
    { isReload: true, homeworkId: '7', content: '', submitRate: null },
    { isReload: true, homeworkId: '7', content: '', submitRate: null },
  ],
  ['scanWorkChanged', { homeworkId: '8', title: '别的作业' }, {}],
  ['updateSheet', { name: '期末成绩', records: [] }, { name: '期末成绩' }],
  ['updateData', { name: '期末成绩' }, { name: '期末成绩' }],
])('%s with %o changes %o', (name, message, changes) => {
  // The id is a string although some rows send the number 7, because both are compared as strings.
  // The end date is filled to show that an empty one doesn't replace it.
  const record = { id: '7', name: '旧名称', title: '旧标题', endDate: '2026-03-21' }
  const before = { ...record }
  mergeTaskUpdate(record, name, message)
  // Comparing the whole record also catches a field that should have been skipped.
  expect(record).toEqual({ ...before, ...changes })
})
