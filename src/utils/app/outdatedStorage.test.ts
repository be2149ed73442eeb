/*
 * Stores two names from the clean-up list and one that is not on it, which alone must remain.
 */
import { expect, it } from 'vitest'
import { storedValues } from '@/testSupport'
import { removeOutdatedStorage } from './outdatedStorage'

it('removes what earlier versions left, and nothing else', () => {
  for (const name of ['signInDetails', 'kingKong_topTools', 'tripDraft']) {
    storedValues.set(name, { appleId: 'a' })
  }
  removeOutdatedStorage()
  expect(storedValues.names()).toEqual(['tripDraft'])
})
