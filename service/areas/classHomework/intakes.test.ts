// @vitest-environment node
import { expect, it } from 'vitest'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { sampleWordHomework } from '@service/areas/words/samples'
import { storeFile } from '@service/core/storage'
import { pupilsOf } from '@service/school/classes'
import { worksIn } from '@service/school/works/works'
import { startTestService } from '@service/testing'
import { intakeOf } from './intakes'

const { server, call } = await startTestService()

it.each([
  ['an essay', '/user/zw/info/submit', sampleEssayHomework(server).open],
  ['a word exercise', '/user/zc/v2/submit/byHomework', sampleWordHomework(server).open],
  ['pages graded by AI', '/user/smartGrading/submit/smart', sampleSmartHomework(server).open],
])('adds further pages to %s, and grades it again', async (_, path, homework) => {
  // The last pupil of the class has no work yet, so the first submission creates the one that the
  // second has to find.
  const pupil = pupilsOf(server.state, homework.classId).at(-1)!
  const { works, pagesOf } = intakeOf(homework)
  // Reads the table anew at each call, so that a second work for the same pupil would show up.
  const ownWorks = () =>
    worksIn(server.state, works, { homeworkId: homework.id }).filter(
      ({ pupilId }) => pupilId === pupil.id,
    )
  const handIn = async (imgUrl: string) => {
    const work = { homeworkId: homework.id, studentId: pupil.id, userImgAnswerList: [{ imgUrl }] }
    expect((await call('POST', path, work)).code).toBe(200)
  }
  const pages = ['first', 'second'].map((text) => storeFile(server, Buffer.from(text), 'jpg'))
  await handIn(pages[0])
  const [work] = ownWorks()
  // Set by hand, as though grading had finished, so that the status shows below whether the second
  // submission started it again.
  work.status = 'Corrected'
  await handIn(pages[1])
  // One entry is expected: the further page joined the existing work instead of creating another.
  expect(ownWorks()).toEqual([work])
  expect(work.status).not.toBe('Corrected')
  // Stored pages go through `urlOf` before they are compared with the addresses sent. Their order
  // counts too: the first page stays ahead of the second.
  expect(pagesOf(work).map(({ imgUrl }) => server.urlOf(imgUrl))).toEqual(pages)
})
