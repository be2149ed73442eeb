// @vitest-environment node
import { expect, it } from 'vitest'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { sampleWordHomework } from '@service/areas/words/samples'
import { storeFile } from '@service/core/storage'
import { pupilsOf } from '@service/school/classes'
import type { Homework } from '@service/school/homework/homework'
import { startTestService } from '@service/testing'

const { server, call, colleague } = await startTestService()
const path = '/user/homework/submit/batch'

/**
 * Takes the last `count` pupils of the class, who must not have handed in anything yet, and gives
 * each a work with one newly stored photo.
 */
const waitingWorks = ({ id, classId }: Homework, count: number) =>
  pupilsOf(server.state, classId)
    .slice(-count)
    .map(({ id: studentId }) => ({
      homeworkId: id,
      studentId,
      userImgAnswerList: [{ imgUrl: storeFile(server, Buffer.from('photo'), 'jpg') }],
    }))

it.each([
  ['essays', 'ZW', 'zwList', () => sampleEssayHomework(server).open],
  ['word exercises', 'ZC', 'zcList', () => sampleWordHomework(server).open],
  ['pages graded by AI', 'SMART', 'smartList', () => sampleSmartHomework(server).open],
])('takes the %s of a batch that it can, and says why not the others', async (...row) => {
  const [, type, list, homework] = row
  const [first, second, third] = waitingWorks(homework(), 3)
  // The four items are a good work, one without pictures, the first pupil again and another good
  // one, so a refusal in the middle must not stop the works after it.
  const works = [first, { ...second, userImgAnswerList: [] }, first, third]
  const { data } = await call('POST', path, { type, [list]: works })
  expect(data).toEqual([
    { index: 0, success: true },
    { index: 1, success: false, errorMsg: '请上传图片' },
    { index: 2, success: false, errorMsg: expect.stringContaining('重复') },
    { index: 3, success: true },
  ])

  // The first batch took the third pupil's work, so it is refused now. The second pupil's was
  // refused there and must have left nothing behind, so it succeeds with its picture.
  const again = await call('POST', path, { type, [list]: [third, second] })
  expect(again.data.map(({ success }: { success: boolean }) => success)).toEqual([false, true])
  // A colleague's refusal also arrives inside the item's result, not as an error for the whole
  // request.
  const { data: refused } = await colleague('POST', path, { type, [list]: [second] })
  expect(refused[0].success).toBe(false)
})
