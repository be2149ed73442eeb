import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import Voice from './index.vue'

const apple = { word: 'apple', chinese: '苹果', usAudioUrl: 'us', chineseAudioUrl: 'zh' }
const american = { order: 'Random', pronunciation: 'US', promptTone: 'None' }

const open = () =>
  mount(Voice, {
    global: { provide: { [pageKey as symbol]: topPage()! }, stubs: { teleport: true } },
  })

it.each([
  ['as its homework says', { broadcastSettings: american }, { type: 2, orderType: 2 }],
  ['as the teacher then chooses, without settings', {}, undefined],
])('reads a dictation %s', async (_, settings, request) => {
  await openTestPage('/pages/zc/english/voice/index?id=1&homeworkId=2')
  const calls = stubService(({ path }) => {
    if (path.endsWith('/manage/2')) return { code: 200, data: { settings } }
    return { code: 200, data: path.endsWith('/audio/1') ? [apple] : {} }
  })
  const page = open()
  await flushPromises()
  expect(calls.find(({ path }) => path.endsWith('/audio/1'))?.body).toEqual(request)
  expect(page.text().includes('苹果')).toBe(Boolean(request))
})

it('never reads the English answer where only Chinese is read', async () => {
  await openTestPage('/pages/zc/english/voice/index?id=1')
  const phrase = { word: 'look forward to', chinese: '', ukAudioUrl: 'uk', chineseAudioUrl: null }
  const calls = stubService(() => ({ code: 200, data: [apple, phrase] }))
  const page = open()
  await flushPromises()
  const tap = async (name: string) => {
    const buttons = page.findAll('button')
    await buttons.find((button) => button.text() === name)!.trigger('click')
    await flushPromises()
  }
  for (const name of ['仅中文', '不播报', '下载音频']) await tap(name)
  const exported = calls.find(({ path }) => path.endsWith('/merge-audio-v2'))
  expect(exported?.body).toMatchObject({ audioUrls: ['zh'] })
})
