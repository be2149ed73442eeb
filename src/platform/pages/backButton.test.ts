/*
 * Checks that a page callback registered with `covers` false goes beneath a sheet that is already
 * open, although it registers later.
 */
import { expect, it, vi } from 'vitest'
import { closeTopLayer, interceptBack } from './backButton'

it('closes a sheet before the page whose form was changed in it', () => {
  const [sheet, page] = [vi.fn(), vi.fn()]
  const closeSheet = interceptBack(sheet)
  const releasePage = interceptBack(page, false)
  closeTopLayer()
  expect([sheet.mock.calls.length, page.mock.calls.length]).toEqual([1, 0])
  closeSheet()
  closeTopLayer()
  expect(page).toHaveBeenCalledOnce()
  releasePage()
})
