/*
 * Follows a selection of three pupils through marking, confirming, removing and taking everything
 * again, to show that marks and confirmed ids are kept apart.
 */
import { expect, it } from 'vitest'
import { useSelection } from './useSelection'

function selection() {
  const pupils = useSelection<{ id: string }>()
  pupils.items = ['1', '2', '3'].map((id) => ({ id }))
  return pupils
}

it('counts the marks only once they are confirmed, in the order of the list', () => {
  const pupils = selection()
  expect(pupils.ids).toEqual(['1', '2', '3'])
  pupils.takePart()
  pupils.marked = ['3', '1']
  // Closes the sheet without confirming, so a part is taken but nothing is in it yet.
  pupils.isChoosing = false
  expect(pupils.ids).toEqual([])
  pupils.confirm()
  // Marked as 3, 1 but returned as 1, 3, because the list is filtered.
  expect(pupils.ids).toEqual(['1', '3'])
  pupils.remove('3')
  expect([pupils.ids, pupils.marked]).toEqual([['1'], ['1']])
  pupils.remove('1')
  expect(pupils.ids).toEqual([])
})

it('takes everything again, and keeps the marks for the next time', () => {
  const pupils = selection()
  pupils.takePart()
  pupils.marked = ['2']
  pupils.confirm()
  pupils.takeAll()
  expect([pupils.ids, pupils.chosen, pupils.marked]).toEqual([['1', '2', '3'], [], ['2']])
})
