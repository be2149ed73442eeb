/*
 * Tests how the class camera submits pupils' pictures, above all what happens while a reply is
 * pending, late or lost. openCamera runs the composable in an effect scope, loads the pupils and
 * collects the requests in `sent`, where a test answers them when it likes. A typical test
 * photographs some pupils, submits, confirms the dialog, answers, and then looks at who is still
 * waiting. Stopping the scope stands for closing the camera, while the picture lists outlive it.
 */
import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import type { BatchSubmitResult } from '@/api/homework/batchSubmission'
import { dialogs, toast } from '@/platform/dialogs'
import { usePupilWork } from '@/components/upload/PupilUpload/usePupilWork'
import { shownToast } from '@/testSupport'
import { discardAllPictures, type Picture } from '@/utils/pictures/pictureList'
import { pupilListId, type CapturedWork, type PupilWorks, type WaitingPupil } from './pupilWorks'
import { usePupilSubmission } from './usePupilSubmission'

const [ann, ben, eve] = ['安然', '白雪', '陈晨'].map((name, index) => ({ id: `${index}`, name }))

let scope: EffectScope
beforeEach(() => {
  // The camera leaves by itself after a delay, which a test has to be able to skip.
  vi.useFakeTimers()
  discardAllPictures()
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

/** The camera of a class whose requests the test answers by hand. */
async function openCamera(overrides: Partial<PupilWorks> = {}, openedFor?: string) {
  const sent: Array<{ works: CapturedWork[]; answer: (results?: BatchSubmitResult[]) => void }> = []
  // The promise stays open until the test calls `answer`, so more calls can be made while a
  // submission is under way.
  const send = (works: CapturedWork[]) =>
    new Promise<BatchSubmitResult[]>((resolve) =>
      sent.push({ works, answer: (results = []) => resolve(results) }),
    )
  const works: PupilWorks = {
    limit: 6,
    missing: '请先拍摄作文图片',
    getPupils: async () => [ann, ben, eve],
    submit: (work) => send([work]),
    submitAll: send,
    ...overrides,
  }
  const reloadOpener = vi.fn()
  const leave = vi.fn()
  const notify = (text: string) => {
    toast(text)
    return true
  }
  scope = effectScope()
  const camera = scope.run(() => {
    const submission = usePupilSubmission({
      homeworkId: 'h',
      openedFor,
      getWorks: async () => works,
      photosTaken: async () => {},
      isQuotaEnough: async () => true,
      notify,
      reloadOpener,
      leave,
    })
    // Lifts the members of `waiting`, so that tests reach them directly; a member of the
    // submission itself wins if the names are the same.
    return { ...submission.waiting, ...submission }
  })!
  await camera.load()
  const photograph = (...pupils: WaitingPupil[]) => {
    for (const pupil of pupils) camera.picturesOf(pupil).addUploaded([`${pupil.name}.jpg`])
  }
  return { ...camera, photograph, sent, reloadOpener, leave }
}

const namesOf = (pupils: WaitingPupil[]) => pupils.map(({ name }) => name).join()
/**
 * The first flush lets the dialog open, and the second lets the submission start after the answer.
 */
const confirm = async () => {
  await flushPromises()
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
}

it('sends each pupil once, also when all are submitted meanwhile', async () => {
  const camera = await openCamera()
  camera.photograph(ann, ben)
  // Four calls overlap here. 安然 goes out with the first, so the joint submission leaves her out
  // and takes just 白雪; the repeated calls send nothing.
  void camera.submitCurrent()
  void camera.submitCurrent()
  void camera.submitAll()
  void camera.submitAll()
  await confirm()
  expect(camera.sent.map(({ works }) => namesOf(works.map(({ pupil }) => pupil)))).toEqual([
    '安然',
    '白雪',
  ])

  // A pupil who was selected meanwhile stays selected.
  camera.current.value = eve
  for (const { answer } of camera.sent) answer([{ success: true }])
  await flushPromises()
  expect([namesOf(camera.pupils.value), camera.current.value]).toEqual(['陈晨', eve])
  expect(camera.reloadOpener).toHaveBeenCalledTimes(2)
})

// Id '0' is 安然, who is not in this list, so the camera falls back to the first pupil and says so.
// Without a wish for a certain pupil, the same fallback is silent.
it.each([
  { openedFor: '1', current: ben, said: undefined },
  { openedFor: undefined, current: ben, said: undefined },
  { openedFor: '0', current: ben, said: '该学生已不在未交名单中，现在拍的是白雪' },
])('opened for $openedFor, it says "$said"', async ({ openedFor, current, said }) => {
  const camera = await openCamera({ getPupils: async () => [ben, eve] }, openedFor)
  expect([camera.current.value, shownToast()]).toEqual([current, said])
})

it('tells two pupils of one name apart, also when one of them has handed in', async () => {
  const twins = ['03', '04'].map((studentNo) => ({ id: studentNo, name: '安然', studentNo }))
  let listed = twins
  const camera = await openCamera({ getPupils: async () => listed })
  listed = twins.slice(1)
  await camera.load()
  // The number stays in the name although the other twin is gone, so the teacher can still tell
  // which of the two is left.
  expect(camera.pupils.value.map(camera.nameOf)).toEqual(['安然 04'])
})

it('keeps whoever was refused, with the pictures, and names the reason', async () => {
  const camera = await openCamera()
  camera.photograph(ann, ben)
  void camera.submitAll()
  await confirm()
  // The results come in reverse order and must be matched by index. By position, 安然 would pass for
  // submitted and her pictures would be lost.
  camera.sent[0].answer([
    { index: 1, success: true },
    { index: 0, success: false, errorMsg: '已提交过作业' },
  ])
  await flushPromises()
  const [{ title, content, answer }] = dialogs.modals
  expect([title, content]).toEqual(['已提交 1 人，失败 1 人', '安然：已提交过作业'])
  answer('confirmed')
  expect(namesOf(camera.pupils.value)).toBe('安然,陈晨')
  expect(camera.picturesOf(ann).pictures).toHaveLength(1)
})

it('waits for running uploads before all are submitted, without those that still fail', async () => {
  const camera = await openCamera()
  camera.photograph(ann, ben, eve)
  // Sets the status by hand, as no real upload runs for these pictures.
  const upload = (pupil: WaitingPupil, status: Picture['status']) =>
    (camera.picturesOf(pupil).pictures[0].status = status)
  upload(ben, 'uploading')
  upload(eve, 'uploading')
  void camera.submitAll()
  await flushPromises()
  // No question yet: how many pupils can be submitted is known only when the uploads have ended.
  expect([dialogs.loading, dialogs.modals]).toEqual(['正在上传照片...', []])
  upload(ben, 'success')
  upload(eve, 'failed')
  // Tried once more, it fails again: there is no network.
  await vi.waitFor(() => expect(dialogs.modals).toHaveLength(1))
  expect(dialogs.modals[0].content).toBe('将提交 2 名学生的作业，确定继续吗？')
  await confirm()
  camera.sent[0].answer([{ success: true }, { success: true }])
  await flushPromises()
  expect(namesOf(camera.photographed.value)).toBe('陈晨')
})

it('sends nobody again whose reply got lost, but who has arrived', async () => {
  let missing: WaitingPupil[] | undefined = [ann, ben, eve]
  // The work arrives, so the pupil leaves the service's list, but the sender sees a failure.
  const lose = (...arrived: WaitingPupil[]) => {
    missing = missing?.filter((pupil) => !arrived.includes(pupil))
    return Promise.reject(new Error('no reply'))
  }
  // While `missing` is undefined, the list can't be fetched either, as without a network.
  const getPupils = vi.fn(async () => missing ?? Promise.reject(new Error('offline')))
  const submit = vi.fn(({ pupil }: CapturedWork) => lose(pupil))
  // Of a joint submission just the first work arrives, so the rest must be sent again.
  const submitAll = vi.fn((works: CapturedWork[]) => lose(works[0].pupil))
  const camera = await openCamera({ getPupils, submit, submitAll })
  camera.photograph(ann, ben, eve)
  camera.current.value = ben
  await camera.submitCurrent()
  // The single call is the one from opening: a lost reply alone does not fetch the list again.
  expect(getPupils).toHaveBeenCalledOnce()

  const listed = missing
  missing = undefined
  // Whether 白雪 has arrived can't be found out now, so nothing is sent and the pupil stays.
  await camera.submitCurrent()
  expect([shownToast(), namesOf(camera.pupils.value)]).toEqual([
    '提交失败，请稍后重试',
    '安然,白雪,陈晨',
  ])
  missing = listed
  // The list is back without 白雪, which settles the doubt: the pupil counts as submitted with no
  // second request, and the next one is selected.
  await camera.submitCurrent()
  expect([shownToast(), namesOf(camera.pupils.value)]).toEqual(['已提交 1 名学生', '安然,陈晨'])
  expect([camera.current.value, submit.mock.calls.length]).toEqual([eve, 1])

  void camera.submitAll()
  await confirm()
  void camera.submitAll()
  await confirm()
  const sent = submitAll.mock.calls.map(([works]) => namesOf(works.map(({ pupil }) => pupil)))
  // 安然 arrived with the first joint submission, so the second sends 陈晨 alone.
  expect(sent).toEqual(['安然,陈晨', '陈晨'])
})

it('leaves nothing to be sent again on the page of the pupil whose reply got lost', async () => {
  const getPupils = vi.fn(async () => [ann, ben])
  const submit = vi.fn(() => Promise.reject(new Error('no reply')))
  const camera = await openCamera({ getPupils, submit }, ann.id)
  camera.photograph(ann)
  await camera.submitCurrent()
  scope.stop()
  scope = effectScope()
  // The page of one pupil uses the same list id as the camera, so it knows that this work is in
  // doubt.
  const page = scope.run(() =>
    usePupilWork({
      draftId: pupilListId('h', ann.id),
      pupilId: ann.id,
      // 安然 is no longer waiting, so `send` reports success without calling `submit`; the one call
      // counted below is the camera's.
      loadWaiting: async () => [ben],
      submit,
      reloadOpener: vi.fn(),
    }),
  )!
  expect(await page.send([])).toBe(true)
  expect(submit).toHaveBeenCalledOnce()
})

it('a list that was requested before a submission does not bring the pupil back', async () => {
  let reply: (pupils: WaitingPupil[]) => void = () => {}
  const getPupils = vi.fn(async () => [ann, ben])
  const camera = await openCamera({ getPupils })
  // Holds back the reply to the next request, which starts before the submission and still names
  // 安然 when it comes in after it.
  getPupils.mockReturnValueOnce(new Promise((resolve) => (reply = resolve)))
  void camera.load()
  camera.photograph(ann)
  void camera.submitCurrent()
  await flushPromises()
  camera.sent[0].answer()
  await flushPromises()
  reply([ann, ben])
  await flushPromises()
  expect(namesOf(camera.pupils.value)).toBe('白雪')
})

it.each([
  ['by itself after the last pupil', false, 1],
  ['not a second time when the teacher was faster', true, 0],
])('leaves %s', async (_, isFaster, times) => {
  // With a single pupil, one accepted submission empties the list, which is what makes the camera
  // leave.
  const camera = await openCamera({ getPupils: async () => [ann] })
  camera.photograph(ann)
  void camera.submitCurrent()
  await flushPromises()
  camera.sent[0].answer()
  await flushPromises()
  // Stopping the scope before the delay is over must keep the camera from leaving again, which
  // could close the page behind it.
  if (isFaster) scope.stop()
  vi.advanceTimersByTime(1000)
  expect(camera.leave).toHaveBeenCalledTimes(times)
})

it('submits no second draft before the first, and drops an answer about another pupil', async () => {
  const answers = new Map<string, () => void>()
  const camera = await openCamera({
    // The check of each pupil stays open until its entry in `answers` is called, so it can finish
    // after another pupil was selected.
    getObstacle: ({ id, name }) =>
      new Promise((resolve) =>
        answers.set(id, () => resolve({ notice: `${name}没有原稿`, refusal: `先交${name}的原稿` })),
      ),
  })
  await flushPromises()
  camera.photograph(ann, ben)
  camera.current.value = ben
  await flushPromises()
  // Cleared, so that a toast found below could only come from the late answer.
  dialogs.toast = undefined
  answers.get(ann.id)!()
  await flushPromises()
  expect(shownToast()).toBeUndefined()

  // The check of 白雪 is still unanswered, and that does not hold the submission up.
  void camera.submitCurrent()
  await flushPromises()
  expect(namesOf(camera.sent[0].works.map(({ pupil }) => pupil))).toBe('白雪')
  camera.current.value = ann
  await flushPromises()
  void camera.submitCurrent()
  await flushPromises()
  // The answer about 安然 gave no notice while another pupil was selected, but it was kept: it now
  // refuses the submission.
  expect([camera.sent.length, shownToast()]).toEqual([1, '先交安然的原稿'])
})

it('goes on with the pictures that a closed app has left', async () => {
  const camera = await openCamera()
  camera.photograph(ben)
  // The pictures belong to the list of the pupil, not to the camera, so the next camera finds them
  // without asking the teacher.
  scope.stop()
  const reopened = await openCamera()
  expect(dialogs.modals).toEqual([])
  expect(namesOf(reopened.ready.value)).toBe('白雪')
})

it('sends a photo that was taken after a lost reply', async () => {
  const submit = vi.fn<(work: CapturedWork) => Promise<void>>(async () => {})
  submit.mockRejectedValueOnce(new Error('no reply'))
  const camera = await openCamera({ getPupils: async () => [ann], submit })
  camera.photograph(ann)
  await camera.submitCurrent()
  camera.photograph(ann)
  await camera.submitCurrent()
  // The further photo makes it another work than the one in doubt, so it is sent without a check
  // of the list, and with both pictures.
  expect(submit.mock.lastCall![0].pictures).toHaveLength(2)
})
