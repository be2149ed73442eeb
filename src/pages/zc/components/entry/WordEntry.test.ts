/*
 * Mounts the word entry with a stubbed service and checks which searches its buttons and its text
 * field lead to. Whether somebody is signed in has to be settled before the mount, because the
 * first search may go out with it. The requests are recorded by the stub, and the tests compare
 * them as short strings of name and types, in the order in which they were sent.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { QuestionSearch } from '@/api/words/wordQuestions'
import FailureView from '@/components/ui/FailureView.vue'
import { useUserStore } from '@/stores/modules/user'
import { stubService } from '@/testSupport'
import EnZcIndex from './EnZcIndex.vue'

async function openEntry(pages = 0) {
  // With `pages` above 1 there is a second page to ask for, and asking for it fails, which brings
  // up the failure view with its retry button.
  const calls = stubService(({ body }) => {
    const { pageNo } = body as QuestionSearch
    if (pageNo > 1) return { code: 500, msg: '系统错误' }
    return { code: 200, data: { records: [], current: 1, pages } }
  })
  const entry = mount(EnZcIndex)
  await flushPromises()
  const tap = async (text: string) => {
    // Takes the last of the buttons with this text, as the same label may appear more than once.
    await entry
      .findAll('button')
      .findLast((button) => button.text() === text)!
      .trigger('click')
    await flushPromises()
  }
  const searches = () =>
    calls.map(({ body }) => {
      // A search without a name begins with a space, as in ' EnTranslation', because the empty
      // name is joined too.
      const { name, types } = body as QuestionSearch
      return [name, ...types!].join(' ')
    })
  return { entry, tap, searches }
}

function signIn() {
  const expireTime = Date.now() + 60_000
  useUserStore().setLoginInfo({ token: 'session', expireTime, userInfo: { id: 1 } })
}

it('searches by name and type, and never for no type at all', async () => {
  signIn()
  const { entry, tap, searches } = await openEntry()
  await tap('搜索')
  await tap('筛选')
  await tap('单词听写')
  // 中英互译 is the last type still chosen here, so the tap must send nothing: a search for no type
  // would show up as a lone space.
  await tap('中英互译')
  await tap('单词听写')
  await entry.get('input').setValue('水果')
  await tap('搜索')
  await entry.get('[aria-label=清空]').trigger('click')
  await flushPromises()
  // The mount and the first tap on 搜索 make one request between them. A type that is chosen again
  // goes to the end, hence EnTranslation before EnDictation from the third search on.
  expect(searches()).toEqual([
    ' EnDictation EnTranslation',
    ' EnTranslation',
    ' EnTranslation EnDictation',
    '水果 EnTranslation EnDictation',
    ' EnTranslation EnDictation',
  ])
})

it('loads each page of a list for the word that was searched for', async () => {
  signIn()
  const { entry, tap, searches } = await openEntry(2)
  await entry.get('input').setValue('水果')
  await tap('搜索')
  // Typed but not submitted: the retry below must still ask for 水果, or the list would mix the
  // results of two words.
  await entry.get('input').setValue('水果店')
  const before = searches().length
  await entry.getComponent(FailureView).get('button').trigger('click')
  await flushPromises()
  expect(searches().slice(before)).toEqual(['水果 EnDictation EnTranslation'])
  await tap('筛选')
  // A change of type begins a new list, and that one does take up the text typed meanwhile.
  await tap('中英互译')
  expect(searches().at(-1)).toBe('水果店 EnDictation')
})

it('leads to the sign-in, and asks for no questions, when nobody is signed in', async () => {
  await useUserStore().logout()
  // The spy comes after the real logout, so that the count covers the tap alone.
  const logout = vi.spyOn(useUserStore(), 'logout').mockResolvedValue()
  const { entry, searches } = await openEntry()
  expect(entry.text()).toContain('请登录后查看')
  expect(searches()).toEqual([])
  await entry.get('.entry').trigger('click')
  expect(logout).toHaveBeenCalledOnce()
})
