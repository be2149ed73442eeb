/*
 * Mounts the chooser of a grading standard and checks how its model changes when a question is
 * picked, edited, deleted or replaced from outside. The sheets and the card are mostly driven by
 * emitting their events directly, with the service stubbed. Type 0 is the general standard, 1 an
 * official question and 2 the teacher's own.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import type { GradingStandard } from '@/api/questions/questions'
import { stack } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import { generalStandard } from '@/components/questions/standard'
import StandardCard from './StandardCard.vue'
import OwnQuestionSheet from '@/components/questions/pickers/OwnQuestionSheet.vue'
import SearchSheet from '@/components/ui/SearchSheet.vue'
import UnitQuestionSheet from '@/components/questions/pickers/UnitQuestionSheet.vue'
import ZwUploadRequire from './ZwUploadRequire.vue'

/**
 * The full score comes from `generalStandard()` and is 30, as the failing reply below relies on.
 * Tests pass a copy, since the chooser writes into the object it is given.
 */
const question: GradingStandard = {
  ...generalStandard(),
  id: '7',
  name: '秋游趣事',
  grade: 'GRADE_4',
  gradeStr: '四年级',
  wordNum: 300,
  type: 2,
}

/**
 * `reactive` wraps the given object without copying it, so changes made by the chooser can be read
 * from `standard` itself. After an update through the event, the new model is in the props
 * instead.
 */
function mountChooser(standard: GradingStandard, zwType: 'Chinese' | 'English' = 'Chinese') {
  stubService(() => ({ code: 200, data: [] }))
  const chooser = mount(ZwUploadRequire, {
    props: {
      modelValue: reactive(standard),
      zwType,
      'onUpdate:modelValue': (modelValue) => chooser.setProps({ modelValue: reactive(modelValue) }),
    },
    // It would load its lists when the test has ended.
    global: { stubs: { UnitQuestionSheet: true } },
  })
  return chooser
}

it('clears the question when switching to the general standard', async () => {
  const standard = { ...question }
  const chooser = mountChooser(standard)
  expect(chooser.getComponent(StandardCard).text()).toContain('字数：不少于 300 字')
  await chooser
    .findAll('button')
    .find((button) => button.text() === '通用标准')!
    .trigger('click')
  // The full score is cleared along with the question, so it must be chosen anew.
  expect(standard).toMatchObject({
    type: 0,
    id: '',
    name: '',
    grade: null,
    score: null,
    wordNum: null,
  })
  expect(chooser.emitted('resetHomeworkName')).toHaveLength(1)
  expect(chooser.findComponent(StandardCard).exists()).toBe(false)
})

it('goes back to the general standard when the question is deleted on its own page', async () => {
  const chooser = mountChooser({ ...question })
  await openTestPage('/pages/zw/upload/index')
  await chooser.getComponent(StandardCard).vm.$emit('edit')
  await flushPromises()
  // The page opened by `edit` is on top of the stack, and its opener is what the chooser listens
  // to. The message holds no question id, which stands for a deletion.
  stack[stack.length - 1].opener.emit('reloadPage', { isReload: true })
  expect(chooser.props('modelValue')).toMatchObject({ type: 0, id: '', grade: null, score: null })
})

// The chosen question is loaded again: a good reply brings its new score, 1002 puts the general
// standard in its place, and 500 leaves everything as it was, with the score still 30.
it.each([
  { reply: { code: 200, data: { ...question, score: 50 } }, now: { type: 2, id: '7', score: 50 } },
  { reply: { code: 1002 }, now: { type: 0, id: '' } },
  { reply: { code: 500 }, now: { type: 2, id: '7', score: 30 } },
])('follows its question when that is changed in the list: $reply.code', async ({ reply, now }) => {
  const chooser = mountChooser({ ...question })
  // This has to come after mounting, because `mountChooser` sets a stub of its own.
  stubService(() => reply)
  // Only the second id is that of the chosen question.
  chooser.getComponent(OwnQuestionSheet).vm.$emit('changed', 'another')
  chooser.getComponent(OwnQuestionSheet).vm.$emit('changed', '7')
  await flushPromises()
  expect(chooser.props('modelValue')).toMatchObject(now)
})

it('keeps the full score of a restored general standard', async () => {
  const chooser = mountChooser({ ...question })
  // Here the general standard arrives from the parent, not by a tap on 通用标准, so the score of 50
  // must not be cleared as in the first test.
  await chooser.setProps({ modelValue: reactive({ ...generalStandard(), score: 50 }) })
  expect(chooser.props('modelValue').score).toBe(50)
  expect(chooser.text()).toContain('50分制')
})

it("uses the chosen question's own grade", async () => {
  const chooser = mountChooser(generalStandard())
  // The type is taken out so that the 1 expected below can only come from the chooser. All other
  // fields, the grade included, must arrive unchanged.
  const { type, ...official } = question
  expect(type).toBe(2)
  chooser.getComponent(UnitQuestionSheet).vm.$emit('choose', official)
  await flushPromises()
  expect(chooser.props('modelValue')).toEqual({ ...official, type: 1 })
})

it('has no textbook questions for English essays', () => {
  const standard: GradingStandard = { ...question, type: 1 }
  const chooser = mountChooser(standard, 'English')
  // Read straight after mounting, with no wait: the official type is replaced during setup, in the
  // object that was passed in.
  expect(standard.type).toBe(0)
  expect(chooser.text()).not.toContain('单元作文')
})

it('offers other English questions in the place of an official one', async () => {
  const chooser = mountChooser(generalStandard(), 'English')
  const official: GradingStandard = { ...question, type: 1 }
  // Unlike in the test above, the official question arrives after mounting. It then counts under
  // 题目自拟, and a tap on its name opens the search.
  await chooser.setProps({ modelValue: reactive(official) })
  expect(chooser.get('[aria-pressed=true]').text()).toBe('题目自拟')
  await chooser.get(`[aria-label=${question.name}]`).trigger('click')
  expect(chooser.getComponent(SearchSheet).props('show')).toBe(true)
})
