/*
 * Fills in and submits the publishing form, for new homeworks and for one that is edited, and
 * checks what reaches `submit` or which toast stops it. `open` mounts the form over a stubbed
 * service and waits for its first replies, so a test can tap right away. The last table covers
 * `creationTime` separately.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { WordHomeworkRecord } from '@/api/homework/homework'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { creationTime } from './linkedQuestion'
import WordPublishing from './WordPublishing.vue'

const record = { id: '9', name: '第三单元听写', createTime: '', classId: '1' }
const settings = { enableHomeworkReward: true, allowResubmit: false, petName: '小白' }
const stored: WordHomeworkRecord = { ...record, deadline: '2026-03-05 08:00:00', settings }
const moved = '2026-03-09 08:00:00'
const chineseTip = { promptTone: 'Chinese', readWordInterval: 10 }
const aloud = { readWordCount: 1, order: 'Sequence' }
const english = { ...aloud, mode: 'English', pronunciation: 'UK' }

async function open(props: Partial<InstanceType<typeof WordPublishing>['$props']> = {}) {
  const classes = [{ id: '1', gradeStr: '四年级', classNum: '2班' }]
  // A colleague has moved the deadline meanwhile.
  const homework = { ...props.homework, deadline: moved }
  // The path ending in '/9' asks for the homework with the id of `record`; any other request gets
  // the list of classes.
  stubService(({ path }) => ({ code: 200, data: path.endsWith('/9') ? homework : classes }))
  const submit = vi.fn().mockResolvedValue(() => {})
  const form = mount(WordPublishing, {
    props: { zcType: 'Dictation', submitText: '发布作业', failed: '', submit, ...props },
  })
  await flushPromises()
  const tap = () => form.get('footer button').trigger('click')
  return { form, submit, tap }
}

// Pairs the props with the broadcast settings to expect. The stored homework only knows its tone
// and interval, so the rest comes from the English defaults; a homework that isn't a dictation
// sends none.
it.each([
  [
    { zcType: 'Dictation', correctType: 'DictationV2' },
    { ...aloud, promptTone: 'Chinese', readWordInterval: 3 },
  ],
  [{ zcType: 'EnDictation' }, { ...english, promptTone: 'English', readWordInterval: 5 }],
  [
    {
      zcType: 'EnDictation',
      homework: { ...stored, settings: { ...settings, broadcastSettings: chineseTip } },
    },
    { ...english, ...chineseTip },
  ],
  [{ zcType: 'TextWriting' }, undefined],
] as const)('sends how %o is read aloud', async (props, broadcastSettings) => {
  const { form, submit, tap } = await open(props)
  // A new homework needs a name and a class before it can be sent. The stored one brings both.
  if (!('homework' in props)) {
    await form.get('textarea').setValue('周末听写')
    await form.get('[role=checkbox]').trigger('click')
  }
  // The first tap isn't awaited, so the second comes while the form is still submitting. Only one
  // may get through.
  void tap()
  await tap()
  await flushPromises()
  expect(submit).toHaveBeenCalledOnce()
  // For the stored homework the deadline is the one the service has just given, not the older one
  // in the props, so saving doesn't undo the colleague's change.
  expect(submit).toHaveBeenCalledWith({
    name: 'homework' in props ? stored.name : '周末听写',
    classIds: ['1'],
    zcQuestionId: '',
    questionType: props.zcType,
    correctType: 'correctType' in props ? props.correctType : props.zcType,
    publishTime: null,
    deadline: 'homework' in props ? moved : null,
    remindTime: null,
    settings: {
      ...('homework' in props ? settings : { enableHomeworkReward: false, allowResubmit: false }),
      ...(broadcastSettings && { broadcastSettings }),
    },
  })
})

// Each form lacks something: the name is missed first unless `asksClassFirst` puts the class
// before it, and the stored homework has no `questionInfo`.
it.each([
  [{}, '请输入作业名称'],
  [{ asksClassFirst: true }, '请选择班级'],
  [{ homework: stored, needsQuestion: true }, '请选择关联题目'],
])('with %o it misses: %s', async (props, problem) => {
  const { submit, tap } = await open(props)
  await tap()
  expect(dialogs.toast?.text).toBe(problem)
  expect(submit).not.toHaveBeenCalled()
})

// Only the third has to be rewritten, because of its T. The first two are readable already and
// keep their missing zeros or weekday, and a text that is no time comes back as it was.
it.each([
  ['2026-3-5 9:05', '2026-3-5 9:05'],
  ['2026-03-05(周四) 09:05:00', '2026-03-05(周四) 09:05:00'],
  ['2026-03-05T09:05:00', '2026-03-05 09:05:00'],
  ['昨天', '昨天'],
])('a question made at %s shows %s', (createTime, shown) =>
  expect(creationTime({ createTime })).toBe(shown),
)
