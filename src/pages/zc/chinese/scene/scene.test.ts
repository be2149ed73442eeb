/*
 * Mounts the scene page and drives it through its tabs and the events of its child sheets. The
 * first test checks that a new grouping replaces the old texts. The second opens the page three
 * times in turn, so that each opening shows what the one before it left behind.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import GradeSheet from '@/pages/zc/components/scenes/GradeSheet.vue'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, shownToast, stubService } from '@/testSupport'
import GroupingSheet from './components/GroupingSheet.vue'
import Scene from './index.vue'

async function openScenes() {
  await openTestPage('/pages/zc/chinese/scene/index')
  const page = mount(Scene, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  const choose = (way: string) =>
    page
      .findAll('[role=tab]')
      .find((tab) => tab.text() === way)!
      .trigger('click')
  const texts = () => page.findAll('textarea').map(({ element }) => element.value)
  return { page, choose, texts }
}

it('begins anew when words are grouped again', async () => {
  stubService(() => ({ code: 200, data: [] }))
  const { page, choose, texts } = await openScenes()
  await choose('教材录词')
  const groupWords = (...groups: string[]) =>
    page.getComponent(GroupingSheet).vm.$emit('group', groups)
  // Awaiting the event gives the page time to render before the next step.
  await groupWords('春天', '花朵', '小草')
  await groupWords('春天 花朵 小草')
  expect(texts()).toEqual(['春天 花朵 小草'])
  page.unmount()
})

it('has its questions again after a closed app, but nothing of an untouched page', async () => {
  stubService(({ path, body }) => {
    if (!path.endsWith('generate/single')) return { code: 200, data: [] }
    const { text } = body as { text: string }
    // The reply for '小草' never comes, so its question is still being written when the page closes.
    return text === '小草' ? new Promise(() => {}) : { code: 200, data: { text: `${text}来了` } }
  })
  const untouched = await openScenes()
  await untouched.choose('手动录词')
  // A tab was chosen but nothing entered, so the next opening must not announce restored changes.
  untouched.page.unmount()

  const first = await openScenes()
  expect(shownToast()).toBeUndefined()
  const groups = first.page.getComponent(GroupingSheet)
  await first.choose('教材录词')
  await groups.vm.$emit('group', ['春天', '小草'])
  await first.page.getComponent(GradeSheet).vm.$emit('choose', 'GRADE_4')
  // Lets the reply for '春天' arrive before the page closes.
  await flushPromises()
  // Without a session, the page closes like the app.
  first.page.unmount()

  const { page } = await openScenes()
  expect(shownToast()).toBe('已恢复上次没有保存的修改')
  expect(page.text()).toContain('(春天)来了')
  // The question without a reply comes back as failed instead of loading forever.
  expect(page.text()).toContain('“小草”没有生成题目，请重新生成')
  page.unmount()
})
