/*
 * Mounts the cover card on a reactive form and decides by hand when the service's descriptions
 * arrive. `show` plays the upload component's part and `answer` settles one held request by its
 * index, so a test can put a reply after a replacement or an unmount.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { reactive } from 'vue'
import UploadImg from '@/components/upload/UploadImg.vue'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import CoverCard from './CoverCard.vue'
import { newPrompt } from './newPrompt'
import { ownQuestionEditor } from './promptEditors'

// `dialogs` is shared by the tests, and one of them expects that no toast was shown.
beforeEach(() => void (dialogs.toast = undefined))

function openCard(form = reactive(newPrompt(ownQuestionEditor))) {
  const replies: Array<(description: string) => void> = []
  stubService(() => new Promise((reply) => replies.push((data) => reply({ code: 200, data }))))
  // The tests keep this object, so they see a change only if the card writes into it instead of
  // replacing it.
  const { question } = form
  const card = mount(CoverCard, { props: { modelValue: form, draftId: 'cover_1' } })
  const show = async (...urls: string[]) => {
    const pictures = urls.map((imgUrl) => ({ imgUrl }))
    card.getComponent(UploadImg).vm.$emit('update:list', pictures)
    await flushPromises()
  }
  const answer = async (index: number, description: string) => {
    replies[index](description)
    await flushPromises()
  }
  // The last value emitted counts; it is undefined before the first.
  const isPending = () => card.emitted<[boolean]>('update:pending')?.at(-1)?.[0]
  return { card, form, question, show, answer, isPending }
}

it('describes a new picture once, and holds the question back meanwhile', async () => {
  const { question, show, answer, isPending } = openCard()
  await show('a.jpg')
  await show('a.jpg')
  expect(isPending()).toBe(true)
  await answer(0, '一座桥')
  expect(question).toMatchObject({ cover: 'a.jpg', imgContent: '一座桥' })
  expect([isPending(), dialogs.toast?.text]).toEqual([false, '图片识别成功！'])
  await show()
  expect(question).toMatchObject({ cover: '', imgContent: '' })
})

it('drops a description that comes after the picture was replaced, or the page left', async () => {
  const { card, form, question, show, answer, isPending } = openCard()
  await show('a.jpg')
  await show()
  expect(isPending()).toBe(false)
  await show('b.jpg')
  // Index 0 is the request for a.jpg, which is gone by now. The one for b.jpg is index 1 and still
  // pending.
  await answer(0, '一座桥')
  expect(question.imgContent).toBe('')
  expect(isPending()).toBe(true)

  card.unmount()
  await answer(1, '一只猫')
  expect([question.imgContent, dialogs.toast]).toEqual(['', undefined])

  // The draft of a closed app is opened again.
  await openCard(form).answer(0, '一只狗')
  // No picture is shown here: mounting a card with the form that still holds b.jpg is enough to
  // ask again. The new card has its own replies, so its request is index 0.
  expect(question).toMatchObject({ cover: 'b.jpg', imgContent: '一只狗' })
})
