/*
 * Plays two homeworks in a row that share only what is in storage, and checks which grading
 * standard the second begins with. The stub answers for the question as it is now, which may
 * differ from the stored copy.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { EssayLanguage } from '@/api/questions/questions'
import { StandardType } from '@/api/questions/standardType'
import { generalStandard } from '@/components/questions/standard'
import { stubService } from '@/testSupport'
import { useRememberedStandard } from './useRememberedStandard'

const question = { ...generalStandard(), id: '7', name: '秋游', type: StandardType.ownQuestion }

/** Chooses a standard in a first homework; what does the next one begin with? */
async function next(language: EssayLanguage, isRemembered: boolean) {
  const first = useRememberedStandard('Chinese')
  first.standard.value = { ...question }
  // The watcher runs only after a tick. Waiting here stores the standard first, so that unticking
  // has something to undo.
  await flushPromises()
  first.isRemembered.value = isRemembered
  await flushPromises()
  const second = useRememberedStandard(language)
  await flushPromises()
  return second.standard.value
}

// In the second row the copy says 秋游 and the service 秋天, and the service wins. The unticked row
// needs empty storage at its start, because unticking puts back whatever was stored before.
it.each<[string, EssayLanguage, boolean, object, object]>([
  ['the last one', 'Chinese', true, { name: '秋游' }, { id: '7', name: '秋游' }],
  ['as it is now', 'Chinese', true, { name: '秋天' }, { id: '7', name: '秋天' }],
  ['in the other language, none', 'English', true, {}, { id: '', subject: 'English' }],
  ['unticked, none', 'Chinese', false, {}, { id: '', type: StandardType.general }],
])('the next homework begins with %s', async (_, language, isRemembered, now, standard) => {
  stubService(() => ({ code: 200, data: { ...question, type: undefined, ...now } }))
  expect(await next(language, isRemembered)).toMatchObject(standard)
})

it('begins anew when the question was deleted', async () => {
  // The stored copy still has id 7, but the refusal replaces it with the general standard, whose
  // id is empty.
  stubService(() => ({ code: 1002, msg: '内容不存在或已被删除' }))
  expect(await next('Chinese', true)).toMatchObject({ id: '', type: StandardType.general })
})
