/*
 * Checks that three homework pages load again after an update whose reply never arrived. The
 * stubbed PUT renames the homework and then answers with a 502, and the mounted page has to show
 * the new name.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { updateEssayHomework } from '@/api/homework/homework'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import CommonHomework from './common/detail.vue'
import EssayHomework from './detail/index.vue'
import SmartHomework from './smart/detail/index.vue'

it.each<[string, Component]>([
  ['detail/index', EssayHomework],
  ['common/detail', CommonHomework],
  ['smart/detail/index', SmartHomework],
])('%s shows what an edit has changed, although its reply got lost', async (path, view) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let name = '朗读第五课'
  stubService(({ method }) => {
    // The name is given under both keys, so that one stub serves all three pages.
    if (method !== 'PUT') return { code: 200, data: { name, homeworkName: name, students: [] } }
    name = '朗读第六课'
    return new Response('', { status: 502 })
  })
  await openTestPage(`/pages/homework/${path}?homeworkId=7`)
  const page = mount(view, {
    global: { provide: { [pageKey as symbol]: topPage() }, stubs: { teleport: true } },
  })
  await flushPromises()
  expect(page.get('h1').text()).toBe('朗读第五课')
  // The test sends the update itself, past the page, and ignores the rejection: only the page's
  // reaction counts.
  await updateEssayHomework({ id: '7' } as never).catch(() => {})
  await flushPromises()
  expect(page.get('h1').text()).toBe('朗读第六课')
})
