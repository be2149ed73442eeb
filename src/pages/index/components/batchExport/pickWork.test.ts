/*
 * Checks `pickWork` for adding, removing and both refusals, which leave the selection as it was.
 */
import { expect, it } from 'vitest'
import { pickWork } from './pickWork'

/**
 * Ids `0` to `99`, exactly `maxExported`: adding `a` would make 101 and is refused, while tapping
 * `0` removes it and leaves 99.
 */
const many = Array.from({ length: 100 }, (_, index) => String(index))

it.each([
  { ids: [], tapped: 'a', status: 'Corrected', leaves: ['a'] },
  { ids: ['a'], tapped: 'b', status: 'Checked', leaves: ['a', 'b'] },
  { ids: ['a', 'b'], tapped: 'a', status: 'Corrected', leaves: ['b'] },
  { ids: ['a'], tapped: 'b', status: 'Uploaded', leaves: ['a'], notice: '当前作文未批改完成' },
  { ids: many, tapped: 'a', status: 'Corrected', leaves: many, notice: '最多批量导出100份' },
  { ids: many, tapped: '0', status: 'Corrected', leaves: many.slice(1) },
])('a tap on a work that is $status leaves as chosen …', ({ ids, tapped, status, ...expected }) => {
  const { ids: leaves, notice } = pickWork(ids, { id: tapped, status })
  expect({ leaves, notice }).toEqual({ notice: undefined, ...expected })
})
