/*
 * Follows one draft through three text boxes, each in an effect scope that stands for a component:
 * closing it makes its work id count as no longer open.
 */
import { expect, it } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { storedValues } from '@/testSupport'
import { useTypedText } from './useTypedText'

function openBox(workId: string) {
  const scope = effectScope()
  return { ...scope.run(() => useTypedText(workId))!, close: () => scope.stop() }
}

it('passes an orphaned draft to the next text box, and to only one', async () => {
  const first = openBox('first')
  const second = openBox('second')
  first.text.value = '我的妈妈'
  await nextTick()
  second.restoreDraft()
  expect(second.text.value).toBeUndefined()

  first.close()
  second.restoreDraft()
  expect(second.text.value).toBe('我的妈妈')
  // Adopting removes the draft from `first` at once, but the watcher stores it under `second` a
  // tick later. Without the wait, `third` would find nothing in any case.
  await nextTick()
  const third = openBox('third')
  third.restoreDraft()
  expect(third.text.value).toBeUndefined()

  second.clearDraft()
  expect(storedValues.names()).toEqual([])
  expect(second.text.value).toBe('我的妈妈')
  for (const box of [second, third]) box.close()
})
