import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { useTextbookLevels } from './useTextbookLevels'

const entry = (name: string) => ({ id: name, name })

it('shows what belongs to the last choice, however late the replies are', async () => {
  const late: Array<() => void> = []
  stubService(({ path }) => {
    const parent = decodeURIComponent(path.split('=')[1] ?? '')
    if (path.endsWith('english/list')) return { code: 200, data: ['a', 'b', 'c'].map(entry) }
    if (path.includes('gradeVolume')) {
      return { code: 200, data: [{ volumeId: `${parent}1`, volumeName: `${parent}1` }] }
    }
    const reply = { code: 200, data: parent === 'c' ? [] : [entry(`${parent}1`)] }
    return parent === 'b' ? new Promise((resolve) => late.push(() => resolve(reply))) : reply
  })
  const { levels, choose } = useTextbookLevels()
  const chosen = () => levels.value.map((level) => level.chosen).join(' ')
  await flushPromises()
  expect(chosen()).toBe('a a1 a11 ')
  expect(levels.value[3].entries).toEqual([entry('a111')])

  choose(0, 'b')
  choose(0, 'a')
  await flushPromises()
  late[0]()
  await flushPromises()
  expect(chosen()).toBe('a a1 a11 ')

  // One without versions leaves the rest as it was.
  choose(0, 'c')
  await flushPromises()
  expect(chosen()).toBe('c  a11 ')
})
