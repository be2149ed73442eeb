/*
 * Mounts three homework editing pages against a stubbed service and looks at the body of the PUT
 * request that saving sends. A deadline the teacher left alone has to go out as the service has it
 * now, not as it was when the page opened, while an edited field goes out as set. Each case opens
 * a page, edits it and then saves.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Component } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import CommonHomework from './common/index.vue'
import EssayHomework from './edit/index.vue'
import SmartHomeworkSample from './smart/components/sample/SmartHomeworkSample.vue'
import SmartHomeworkSettings from './smart/components/SmartHomeworkSettings.vue'
import SmartHomework from './smart/index.vue'

const homework = {
  id: '7',
  name: '朗读第五课',
  classId: '1',
  deadline: '2026-03-06 22:00:00',
  publishTime: '2026-03-05 08:00:00',
  publishStatus: 'Published',
  questionInfo: { id: '3', name: '秋游', writingRequest: '写秋天', score: 40, grade: 'GRADE_4' },
}

async function open(path: string, view: Component) {
  // A copy for each page, as a case changes it and the next one needs the fixture as it was.
  const stored = structuredClone(homework)
  // Answers refer to this copy, so a change made to it later shows in the next answer, as if a
  // colleague had saved.
  const calls = stubService(({ path: called }) => ({
    code: 200,
    data: called.includes('manage/list') ? [] : stored,
  }))
  // Has to come before mount, where topPage() provides the page that is opened here.
  await openTestPage(`/pages/homework/${path}?homeworkId=7&scene=homework`)
  const page = mount(view, {
    global: { provide: { [pageKey as symbol]: topPage() }, stubs: { teleport: true } },
  })
  await flushPromises()
  const save = async () => {
    await page.get('footer .van-button--primary').trigger('click')
    await flushPromises()
    return calls.find(({ method }) => method === 'PUT')?.body
  }
  return { page, stored, save }
}

it.each<[string, Component]>([
  ['common/index', CommonHomework],
  ['smart/index', SmartHomework],
  ['edit/index', EssayHomework],
])('%s leaves the deadline that a colleague has moved meanwhile', async (path, view) => {
  const { page, stored, save } = await open(path, view)
  stored.deadline = '2026-03-09 22:00:00'
  await page.get('textarea').setValue('朗读第六课')
  expect(await save()).toMatchObject({ name: '朗读第六课', deadline: '2026-03-09 22:00:00' })
  expect(dialogs.modals).toEqual([])
})

it('leaves it to the homework whether pupils see an answer, also another one', async () => {
  const { page, save } = await open('smart/index', SmartHomework)
  // The child components emit the events themselves, so the case doesn't depend on their controls.
  page.getComponent(SmartHomeworkSettings).vm.$emit('update:viewAnswerTime', 1)
  page.getComponent(SmartHomeworkSample).vm.$emit('update:modelValue', { questionId: '9' })
  expect(await save()).toMatchObject({ questionId: '9', settings: { viewAnswerTime: 1 } })
})
