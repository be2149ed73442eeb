/*
 * Checks that the built-in subjects step in when the dictionary has no usable entry.
 */
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { buildValueLabelMap, getSubjectOptions } from './subjects'

it('offers the usual subjects when the service names none', async () => {
  // Dropped for its empty value, which leaves no options.
  stubService(() => ({ code: 200, data: [{ label: '语文', value: '' }] }))
  const subjects = await getSubjectOptions(false)
  expect(subjects).toHaveLength(18)
  expect(buildValueLabelMap(subjects).get('IT')).toBe('信息')
})
