import { expect, it } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { picturesOf } from '@/utils/pictures/pictureList'
import { writeDraftPictures } from '@/utils/pictures/draftPictures'
import { usePromptDraft } from './usePromptDraft'

it('brings a picture back only with the draft of its form', async () => {
  let scope = effectScope()
  const open = () => {
    scope.stop()
    scope = effectScope()
    return scope.run(() => usePromptDraft<{ name: string }>('question_1'))!
  }
  const first = open()
  first.form.value = await first.start({ name: '' })
  const url = 'old.jpg'
  writeDraftPictures('cover_question_1', [{ id: '1', status: 'success', path: '', url, name: '' }])
  first.form.value.name = '秋天'
  await nextTick()

  expect(await open().start({ name: '' })).toEqual({ name: '秋天' })
  expect(picturesOf('cover_question_1')).toMatchObject([{ url }])
  first.clearDraft()
  await open().start({ name: '' })
  expect(picturesOf('cover_question_1')).toEqual([])
})
