/*
 * Tests the popup that takes a lesson's title and words and looks the words up before it submits
 * them. Where timing matters, the stubs hold replies back, so that a test can cancel, reopen or go
 * on typing during a lookup. All mounts share one draft id, through which typed words outlast an
 * unmounted popup.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Lesson } from '@/api/words/wordQuestions'
import PopupCard from '@/components/ui/PopupCard.vue'
import { dialogs } from '@/platform/dialogs'
import { closeTopLayer } from '@/platform/pages/backButton'
import { stubService } from '@/testSupport'
import ChZcWordTitlePopup from './ChZcWordTitlePopup.vue'

const words = [{ word: '春天', pinyin: 'chūn tiān', charList: [], pinyinList: [] }]
const lesson = (textName: string) => ({ textName, wordList: [] })

function mountPopup() {
  const popup = mount(ChZcWordTitlePopup, {
    props: { draftId: 'words' },
    global: { stubs: { teleport: true } },
  })
  const field = (name: string) => popup.get<HTMLInputElement>(`[aria-label="${name}"]`)
  const tap = (name: string) =>
    popup
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
  return { popup, field, tap }
}

it('never adds words to another lesson than the one that they were typed for', async () => {
  // Each request replaces `answer`, so calling it settles the latest one.
  let answer: (reply: object) => void
  stubService(() => new Promise((resolve) => (answer = resolve)))
  const { popup, field, tap } = mountPopup()
  popup.vm.open(lesson('春'))
  await flushPromises()
  await field('添加词语').setValue('春天')
  await tap('确认')
  await tap('取消')
  popup.vm.open(lesson('燕子'))
  // This reply belongs to the first lesson, but the second is open by now. Nothing may be
  // submitted, and the typed words stay in the field.
  answer!({ code: 200, data: words })
  await flushPromises()

  expect(popup.emitted('submit')).toBeUndefined()
  expect(field('添加词语').element.value).toBe('春天')
  // Confirming again starts a new lookup, whose words go to the lesson that is open now.
  await tap('确认')
  answer!({ code: 200, data: words })
  await flushPromises()
  expect(popup.emitted('submit')).toEqual([[{ textName: '燕子', wordList: words }]])
})

it('also looks up what is typed while it waits for the first words', async () => {
  // Keeps one resolver for each request, in order, so that the two lookups can be answered
  // separately.
  const answers: Array<() => void> = []
  stubService(({ body }) => {
    const { wordText } = body as { wordText: string }
    // Replies with an entry for each typed word, so the submitted list shows which text was looked
    // up.
    const found = wordText.split(' ').map((word) => ({ ...words[0], word }))
    return new Promise((resolve) => answers.push(() => resolve({ code: 200, data: found })))
  })
  const { popup, field, tap } = mountPopup()
  popup.vm.open(lesson('春'))
  await flushPromises()
  await field('添加词语').setValue('春天')
  await tap('确认')
  await field('添加词语').setValue('春天 燕子')
  // The first reply covers one word while the field holds two. The popup must send a second
  // request by itself; otherwise there would be no answers[1] to call below.
  answers[0]()
  await flushPromises()
  expect(popup.emitted('submit')).toBeUndefined()
  answers[1]()
  await flushPromises()
  expect(popup.emitted<[Lesson]>('submit')![0][0].wordList.map(({ word }) => word)).toEqual([
    '春天',
    '燕子',
  ])
})

it('keeps what was typed when the lookup fails, and takes a title alone', async () => {
  stubService(() => ({ code: 500, msg: '系统错误' }))
  const { popup, field, tap } = mountPopup()
  popup.vm.open()
  await flushPromises()
  await field('课文标题').setValue('春')
  await field('添加词语').setValue('春天')
  await tap('确认')
  await flushPromises()
  // A failed lookup submits nothing and leaves the popup open for another try.
  expect(popup.emitted('submit')).toBeUndefined()
  expect(popup.getComponent(PopupCard).props('show')).toBe(true)

  // Without words no lookup is needed, so the title goes through although the stub would still
  // fail.
  await field('添加词语').setValue('')
  await tap('确认')
  expect(popup.emitted('submit')).toEqual([[lesson('春')]])
})

it('keeps typed words for a closed app', async () => {
  const closed = mountPopup()
  closed.popup.vm.open()
  await flushPromises()
  await closed.field('添加词语').setValue('燕子 银行')
  // Unmounted with neither a confirm nor a cancel, as when the app is closed while typing.
  closed.popup.unmount()

  const { popup, field } = mountPopup()
  popup.vm.open()
  await flushPromises()
  expect(field('添加词语').element.value).toBe('燕子 银行')
})

it('asks before the page is left with typed words, which a closed popup only hides', async () => {
  const { popup, field, tap } = mountPopup()
  popup.vm.open()
  await flushPromises()
  await field('添加词语').setValue('燕子 银行')
  // Cancelling hides the popup but keeps its words, so going back must still raise the question.
  await tap('取消')
  await flushPromises()
  closeTopLayer()
  expect(dialogs.modals.map(({ title }) => title)).toEqual(['确认退出'])
})
