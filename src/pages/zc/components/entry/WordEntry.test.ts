import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { QuestionSearch } from '@/api/words/wordQuestions'
import { useUserStore } from '@/stores/modules/user'
import { stubService } from '@/testSupport'
import EnZcIndex from './EnZcIndex.vue'

async function openEntry() {
  const calls = stubService(() => ({ code: 200, data: { records: [], current: 1, pages: 0 } }))
  const entry = mount(EnZcIndex)
  await flushPromises()
  const tap = async (text: string) => {
    await entry
      .findAll('button')
      .findLast((button) => button.text() === text)!
      .trigger('click')
    await flushPromises()
  }
  const searches = () =>
    calls.map(({ body }) => {
      const { name, types } = body as QuestionSearch
      return [name, ...types!].join(' ')
    })
  return { entry, tap, searches }
}

it('searches by name and type, and never for no type at all', async () => {
  const expireTime = Date.now() + 60_000
  useUserStore().setLoginInfo({ token: 'session', expireTime, userInfo: { id: 1 } })
  const { entry, tap, searches } = await openEntry()
  await tap('搜索')
  await tap('筛选')
  await tap('单词听写')
  await tap('中英互译')
  await tap('单词听写')
  await entry.get('input').setValue('水果')
  await tap('搜索')
  await entry.get('[aria-label=清空]').trigger('click')
  await flushPromises()
  expect(searches()).toEqual([
    ' EnDictation EnTranslation',
    ' EnTranslation',
    ' EnTranslation EnDictation',
    '水果 EnTranslation EnDictation',
    ' EnTranslation EnDictation',
  ])
})

it('leads to the sign-in, and asks for no questions, when nobody is signed in', async () => {
  await useUserStore().logout()
  const logout = vi.spyOn(useUserStore(), 'logout').mockResolvedValue()
  const { entry, searches } = await openEntry()
  expect(entry.text()).toContain('请登录后查看')
  expect(searches()).toEqual([])
  await entry.get('.entry').trigger('click')
  expect(logout).toHaveBeenCalledOnce()
})
