/*
 * Checks that a new store finds the list as last changed, and that deleting an entry removes its
 * duplicates too.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { useUnitIdSetStore } from './unitIdSet'

it('keeps the last choice for the next start of the app', async () => {
  setActivePinia(createPinia())
  const { setData, deleteData } = useUnitIdSetStore()
  await setData(['1', '2', '1'])
  await deleteData('1')
  setActivePinia(createPinia())
  expect(await useUnitIdSetStore().getData()).toEqual(['2'])
})
