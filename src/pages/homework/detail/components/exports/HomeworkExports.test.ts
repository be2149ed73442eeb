/*
 * Runs the export sheet with the real `usePupilList` and checks the request that each option
 * sends. A small host page holds the list, an opening button and the sheet, and `tap` goes through
 * the steps by the names on the buttons. No export succeeds here: the tests read the path and body
 * of the request, the tab of the list and the toast.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, useTemplateRef } from 'vue'
import {
  usePupilList,
  type OverviewPupil,
  type PupilList,
} from '@/components/classOverview/usePupilList'
import type { EssayLanguage, EssayQuestion, QuestionType } from '@/api/questions/questions'
import { pupilTabs } from '@/pages/homework/detail/pupilTabs'
import type { EssayHomework } from '@/pages/homework/detail/useEssayHomework'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import HomeworkExports from './HomeworkExports.vue'

/**
 * Pupils 1 and 3 have the two graded statuses. Pupil 2 is still waiting, so `a2` must not be among
 * the exported ids.
 */
const students: OverviewPupil[] = [
  { id: '1', answerId: 'a1', name: '王梓涵', status: 'Corrected' },
  { id: '2', answerId: 'a2', name: '李一诺', status: 'Uploaded' },
  { id: '3', answerId: 'a3', name: '张浩宇', status: 'Checked' },
]

async function openExports({
  language = 'Chinese',
  questionType = 'Full_Prompt',
  pupils = students,
}: { language?: EssayLanguage; questionType?: QuestionType; pupils?: OverviewPupil[] } = {}) {
  const questionInfo = { questionType, isOfficial: false } as EssayQuestion
  const homework: EssayHomework = {
    homeworkId: '7',
    classId: '1',
    className: '二班',
    language,
    questionInfo,
  }
  // This code is what leads to the toast 没有可导出的批改记录 checked below.
  const calls = stubService(() => ({ code: 1002 }))
  let list!: PupilList
  const page = mount(
    defineComponent(() => {
      // Assigned while the page is being mounted, so the tests can use `list` as soon as
      // `openExports` returns.
      list = usePupilList({
        homeworkId: '7',
        tabs: pupilTabs,
        load: async () => ({
          students: pupils,
          submittedCount: 3,
          notSubmittedCount: 0,
          submitRate: '100%',
        }),
        // Never settles, so no later status can change the pupils during a test.
        getStatus: () => new Promise(() => {}),
        selectsAll: true,
        report: vi.fn(),
      })
      const exports = useTemplateRef<{ open(): void }>('exports')
      return () => [
        h('button', { onClick: () => exports.value!.open() }, '导出'),
        h(HomeworkExports, { ref: 'exports', list, homework }),
      ]
    }),
  )
  const tap = async (name: string) => {
    // Several buttons can start with the same words, and the last one in the document is pressed.
    // The sheet comes after the host's own button, so its buttons win while they are there.
    const buttons = page.findAll('button').filter((button) => button.text().startsWith(name))
    await buttons.at(-1)!.trigger('click')
    await flushPromises()
  }
  await tap('导出')
  return { page, list, calls, tap }
}

const reports = { duration: 'Custom', ids: ['a1', 'a3'], homeworkId: '7' }

it.each([
  ['批量导出Word', [], '/user/record/export/batch/exec/v2', reports],
  ['批量导出PDF', [], '/user/record/export/batch/pdf', reports],
  [
    '全文润色',
    ['习作升格', '确定导出'],
    '/user/record/export/batch/polish',
    { ids: reports.ids, homeworkId: '7', type: 5 },
  ],
])('%s: the graded ones among the chosen pupils', async (option, steps, path, body) => {
  const { list, calls, tap } = await openExports()
  await tap(option)
  for (const step of steps) await tap(step)
  // Checked before the last tap: an option for chosen pupils has already moved the list to the
  // uploaded works by then.
  expect(list.tabs[list.tab].name).toBe('已上传')
  await tap('确定导出')
  expect(calls.map((call) => [call.path, call.body])).toEqual([[path, body]])
  expect(dialogs.toast!.text).toBe('没有可导出的批改记录')
})

it('a short exercise has only one polished version', async () => {
  const { calls, tap } = await openExports({ questionType: 'Short_Practice' })
  await tap('全文润色')
  await tap('确定导出')
  // No version was picked on the way, and the type is 3, where 习作升格 above sends 5.
  expect(calls[0].body).toMatchObject({ type: 3 })
})

it('leaves the list alone where no pupils are chosen, and offers no polished English', async () => {
  const { page, list, calls, tap } = await openExports({ language: 'English' })
  expect(page.text()).not.toContain('全文润色')
  await tap('成绩比例 Excel')
  // The list starts on tab 0 and stays there, and the one tap is enough to send the request.
  expect(list.tab).toBe(0)
  expect(calls[0].path).toBe('/user/record/export/levelPercent/v2/7')
})

it('sends the chosen columns in their order, and begins anew each time', async () => {
  const { page, calls, tap } = await openExports()
  const all = ['Student_No', 'Name', 'Score', 'Overall_Comment', 'Comment', 'Polish']
  await tap('导出成绩 Excel')
  // Turns off the first column, which is why the first body is `all.slice(1)`.
  await page.get('[role=switch][aria-label=学号]').trigger('click')
  await tap('保存配置并导出')
  await tap('导出')
  await tap('导出成绩 Excel')
  await tap('保存配置并导出')
  // The second export has every column again: what was switched off the first time is not
  // remembered.
  expect(calls.map(({ body }) => body)).toEqual([
    { selectedColumns: all.slice(1) },
    { selectedColumns: all },
  ])
})
