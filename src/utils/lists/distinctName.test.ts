/*
 * Checks that the number follows a name only where another id has the same name, and that a
 * missing number leaves no blank behind.
 */
import { expect, it } from 'vitest'
import { distinctName } from './distinctName'

it('tells pupils of one name apart by their numbers, if they have any', () => {
  const pupils = [
    { id: '1', name: '王梓涵', studentNo: '01' },
    { id: '2', name: '王梓涵', studentNo: '17' },
    { id: '3', name: '王梓涵', studentNo: null },
    { id: '4', name: '唐悦', studentNo: '20' },
  ]
  const names = pupils.map((pupil) => distinctName(pupil, pupils))
  expect(names).toEqual(['王梓涵 01', '王梓涵 17', '王梓涵', '唐悦'])
})
