// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { storeFile } from '@service/core/storage'
import { pupilsOf } from '@service/school/classes'
import { sampleClasses } from '@service/school/samples'
import { startTestService } from '@service/testing'

/**
 * Grading goes on after a submission is answered, and `vi.waitFor` below gives up after one second
 * by default, so the speed of the clock matters here.
 */
const { server, call, colleague } = await startTestService({ clockSpeed: 100 })

it('gives a dictation to two classes and grades the sheets that come in', async () => {
  const { sunflowers, poplars } = sampleClasses(server)
  // This dictation has six words, which the score expected below depends on.
  const question = sampleWordQuestions(server).harvest
  const form = {
    name: '秋天的词语',
    classIds: [sunflowers.id, poplars.id],
    zcQuestionId: question.id,
    questionType: 'Dictation',
    correctType: 'DictationV2',
    settings: { enableHomeworkReward: true, broadcastSettings: { readWordCount: 2 } },
  }
  const create = '/user/homework/manage/create/zc/v4'
  // The colleague sends the same form and is refused, because the question belongs to another
  // teacher.
  expect((await colleague('POST', create, form)).code).toBe(1002)
  // The form names two classes, but the test goes on with the single id in the answer. The pupil
  // below has to be from the first class.
  const { homeworkId } = (await call('POST', create, form)).data
  expect((await call('GET', `/user/homework/manage/${homeworkId}`)).data).toMatchObject({
    name: '秋天的词语',
    type: 1,
    correctType: 'DictationV2',
    settings: { broadcastSettings: { readWordCount: 2 } },
    questionInfo: { id: question.id, type: 'Dictation', name: question.name },
  })

  const pupil = pupilsOf(server.state, sunflowers.id)[0]
  // The bytes are not a real picture, so this test also relies on grading without decoding the
  // photo.
  const imgUrl = storeFile(server, Buffer.from('photo'), 'jpg')
  const sheets = { homeworkId, studentId: pupil.id, userImgAnswerList: [{ imgUrl }] }
  expect((await call('POST', '/user/zc/v2/submit/byHomework', sheets)).code).toBe(200)

  const search = { studentName: '', type: 2 }
  const list = `/user/homework/manage/zcSubmitInfoV2/${homeworkId}`
  // The submission is accepted before it is graded, so the list is asked again until the pupil
  // appears as corrected. The score of 83 is what five right words out of six round to.
  await vi.waitFor(async () => {
    const { students, submittedCount } = (await call('POST', list, search)).data
    expect(submittedCount).toBe(1)
    expect(students).toEqual([
      expect.objectContaining({ id: pupil.id, homeworkId, status: 'Corrected', userScore: 83 }),
    ])
  })

  // Deleting the question removes the homework about it as well, so the homework can no longer be
  // found.
  await call('DELETE', `/user/zc/question/delete/${question.id}`)
  expect((await call('GET', `/user/homework/manage/${homeworkId}`)).code).toBe(1002)
})
