/*
 * Checks that a form is shown with the fallback subject while the subjects are still loading, then
 * takes over the loaded one unless the teacher has touched the subject. A title she has touched
 * stays as it is. The order matters: the wait runs out, the form is filled, and only then does the
 * reply come.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { useIdentityStore } from '@/stores/modules/identity'
import { stubService } from '@/testSupport'
import { defaultHomeworkTitle, workIn, type TitledForm } from './defaultTitle'
import { ownSubjectSoon } from './ownSubject'

it.each([
  { during: {}, subject: '数学', title: /数学任务$/ },
  { during: { taskTitle: '口算', isHomeworkNameTouched: true }, subject: '数学', title: /^口算$/ },
  { during: { isSubjectTouched: true }, subject: '语文', title: /语文任务$/ },
])(
  'a maths teacher, whose subjects load after the form is shown and $during, writes $subject',
  async ({ during, subject, title }) => {
    // Must come before `ownSubjectSoon`, or its timer would be a real one.
    vi.useFakeTimers()
    let answer: (reply: object) => void = () => {}
    // Keeps the request open until `answer` is called.
    const calls = stubService(() => new Promise((resolve) => (answer = resolve)))
    useIdentityStore().setIdentity({ stage: 'PRIMARY', subject: 'Math' })

    const form = ref<TitledForm>()
    const soon = ownSubjectSoon('语文', form)
    await vi.advanceTimersByTimeAsync(1000)
    const currentSubject = await soon
    expect(currentSubject).toBe('语文')
    const taskTitle = defaultHomeworkTitle(currentSubject, Date.now())
    form.value = {
      taskTitle,
      currentSubject,
      isHomeworkNameTouched: false,
      isSubjectTouched: false,
      ...during,
    }
    // Taken before the reply, to show that a subject which the form takes over by itself doesn't
    // count as work.
    const work = workIn(form.value)
    answer({ code: 200, data: [{ value: 'Math', label: '数学' }] })
    await flushPromises()
    expect(form.value.currentSubject).toBe(subject)
    expect(form.value.taskTitle).toMatch(title)
    expect(workIn(form.value)).toEqual(work)
    expect(calls).toHaveLength(1)
  },
)
