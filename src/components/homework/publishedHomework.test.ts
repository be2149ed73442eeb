/*
 * Checks how a reply is read that has a list, a single homework, an empty list or nothing. The
 * second class has no homework and is dropped, yet the third is still 三班, because names are
 * matched by index first.
 */
import { expect, it } from 'vitest'
import { publishedHomework } from './publishedHomework'

it.each([
  [
    'one for each class',
    {
      homeworkList: [
        { classId: 1, homeworkId: 7, className: '向日葵班' },
        { classId: '2', homeworkId: null },
        { homeworkId: '9' },
      ],
    },
    [
      { classId: '1', homeworkId: '7', className: '向日葵班' },
      { homeworkId: '9', className: '三班' },
    ],
  ],
  ['a single one', { homeworkId: '7' }, [{ homeworkId: '7', className: '一班' }]],
  [
    'an empty list',
    { homeworkList: [], homeworkId: '7' },
    [{ homeworkId: '7', className: '一班' }],
  ],
  ['nothing', {}, []],
])('reads what was published: %s', (_, reply, published) => {
  expect(publishedHomework(reply, ['一班', '二班', '三班'])).toEqual(published)
})
