/*
 * Checks how dictionary look-ups share requests, cache and fall back, by counting the calls that
 * reach a stubbed service.
 */
import { expect, it, vi } from 'vitest'
import { stubService } from '@/testSupport'
import { getDictOptions } from './dict'

const fallback = [{ label: '语文', value: 'Chinese' }]

it('asks once for look-ups at the same time and later, and gives each caller a list of its own', async () => {
  // Only the first entry has both a label and a value; its number 1 becomes the text '1'.
  const data = [{ label: '一年级', value: 1 }, { label: '', value: 2 }, { value: 3 }, null]
  const calls = stubService(() => ({ code: 200, data }))
  const [first, second] = await Promise.all([getDictOptions('Grade'), getDictOptions('Grade')])
  first[0].label = '改了'
  first.pop()
  expect([second, await getDictOptions('Grade')]).toEqual([
    [{ label: '一年级', value: '1' }],
    [{ label: '一年级', value: '1' }],
  ])
  expect(calls).toHaveLength(1)
})

it('gives the fallback for an empty or failed answer, and keeps it unless told otherwise', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const calls = stubService(({ path }) => ({ code: path.endsWith('Empty') ? 200 : 500, data: [] }))
  // The cache outlives a test, so these keys must differ from 'Grade'.
  for (const key of ['Empty', 'Broken', 'Broken']) {
    expect(await getDictOptions(key, fallback)).toEqual(fallback)
  }
  // Three look-ups make two calls: the second 'Broken' finds the cached fallback.
  expect(calls).toHaveLength(2)
  expect(await getDictOptions('Broken', fallback, false)).toEqual(fallback)
  expect(calls).toHaveLength(3)
})
