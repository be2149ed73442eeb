import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { closeTopLayer, hasLayer } from '@/platform/pages/backButton'
import { storedValues } from '@/testSupport'
import { useEditDraft } from './useEditDraft'

const leave = vi.fn()
beforeEach(() => void leave.mockReset())

/** Opens the form of a saved comment. */
function openForm(comment: string) {
  const scope = effectScope()
  const draft = scope.run(() => useEditDraft<{ comment: string }>('essay_1', leave))!
  draft.form.value = draft.start({ comment })
  return { ...draft, close: () => scope.stop() }
}

async function pressBack(answer: 'confirmed' | 'dismissed') {
  await nextTick()
  closeTopLayer()
  dialogs.modals[0].answer(answer)
  await nextTick()
}

it('restores unsaved changes after a restart, until they are saved', async () => {
  const first = openForm('好')
  first.form.value!.comment = '很好'
  await nextTick()
  first.close()

  const second = openForm('好')
  expect(second.form.value).toEqual({ comment: '很好' })
  second.clearDraft()
  second.close()
  expect(openForm('好').form.value).toEqual({ comment: '好' })
})

it('asks before changes are dropped, and only then', async () => {
  const { form, goBack, close } = openForm('好')
  await nextTick()
  expect(hasLayer()).toBe(false)
  await goBack()
  expect(leave).toHaveBeenCalledOnce()

  form.value!.comment = '很好'
  await pressBack('dismissed')
  expect([leave.mock.calls.length, storedValues.names().length]).toEqual([1, 1])
  await pressBack('confirmed')
  expect([leave.mock.calls.length, storedValues.names()]).toEqual([2, []])
  close()
  expect(hasLayer()).toBe(false)
})

it('asks no more once the changes are saved', async () => {
  const { form, goBack, clearDraft, close } = openForm('好')
  form.value!.comment = '很好'
  const leaving = goBack()
  clearDraft()
  await leaving
  expect([dialogs.modals.length, leave.mock.calls.length]).toEqual([0, 0])
  close()
})

it('leaves no draft when a change is undone', async () => {
  const { form, close } = openForm('好')
  form.value!.comment = '很好'
  await nextTick()
  form.value!.comment = '好'
  await nextTick()
  expect([hasLayer(), storedValues.names()]).toEqual([false, []])
  close()
})
