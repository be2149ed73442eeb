/*
 * Checks that homework pages go by the present day and not by the day on which they were first
 * opened. Only Date is faked, so promises and timers go on as usual while the clock jumps from an
 * evening to a later morning. The request that was sent, or the text of the page, then shows which
 * day was used.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import CommonHomework from './common/index.vue'
import EssayHomework from './edit/index.vue'
import FastUpload from './smart/fastUpload/index.vue'
import SmartHomework from './smart/index.vue'

const provideTopPage = () => ({
  global: { provide: { [pageKey as symbol]: topPage() }, stubs: { teleport: true } },
})

it.each<[string, Component, string[]]>([
  ['common/index', CommonHomework, ['发布']],
  ['smart/index', SmartHomework, ['发布']],
  ['smart/fastUpload/index', FastUpload, ['班级上传', '创建作业']],
])('%s, open since the evening, publishes homework of today', async (path, view, taps) => {
  // Months count from 0 here, so this is 6 March 2025, 22:30.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2025, 2, 6, 22, 30) })
  const calls = stubService(({ path: called }) => ({
    code: 200,
    data: called.endsWith('class/manage/list') ? [{ id: '3', name: '火箭班' }] : {},
  }))
  await openTestPage(`/pages/homework/${path}`)
  const page = mount(view, provideTopPage())
  const tap = async (name: string) => {
    await page
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
    await flushPromises()
  }
  await flushPromises()
  // The taps before the last one lead to the form while it is still evening. The last one
  // publishes after the clock has moved; where it is the only one, nothing is tapped here.
  for (const name of taps.slice(0, -1)) await tap(name)
  await page.get('[role=checkbox]').trigger('click')
  vi.setSystemTime(new Date(2025, 2, 7, 7, 30))
  await tap(taps.at(-1)!)
  expect(calls.find(({ path: called }) => called.includes('/create'))?.body).toMatchObject({
    dto: { name: expect.stringMatching(/^03月07日/) },
  })
})

it('edit/index proposes the deadline of a new homework anew on a later day', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2025, 2, 6, 22, 30) })
  stubService(() => ({ code: 200, data: {} }))
  await openTestPage('/pages/homework/edit/index')
  const open = async () => {
    const page = mount(EssayHomework, provideTopPage())
    await flushPromises()
    return page
  }
  // The first visit leaves a title and a changed switch behind, so the second one doesn't start
  // from an untouched page.
  const evening = await open()
  await evening.get('textarea').setValue('秋游')
  await evening.get('[role=switch]').trigger('click')
  await flushPromises()
  expect(evening.text()).toContain('2025-03-07 周五 22:00')
  evening.unmount()
  vi.setSystemTime(new Date(2025, 2, 9, 7, 30))
  // The deadline is the day after at 22:00, so 9 March gives the 10th. A deadline kept from the
  // first visit would still be the 7th, which is over.
  expect((await open()).text()).toContain('2025-03-10 周一 22:00')
})
