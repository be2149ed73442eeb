// @vitest-environment node
import { expect, it } from 'vitest'
import { worksIn } from '@service/school/works/works'
import { startTestService } from '@service/testing'
import { smartWorks } from './records'
import { sampleSmartHomework } from './samples'

/**
 * Both tests share this one service and its state, and the second deletes a work from it.
 */
const { server, call } = await startTestService()
const { open, scheduled } = sampleSmartHomework(server)
const report = (id: string) => `/user/smartGrading/aggregation/homework/${id}`

it('has no report and no spreadsheet of a homework without graded works', async () => {
  // Reading without graded works is a normal answer with a status, while refreshing and exporting
  // are refused.
  expect((await call('GET', report(scheduled.id))).data).toEqual({ reportStatus: 'NOT_GENERATED' })
  expect((await call('POST', `${report(scheduled.id)}/refresh`)).code).toBe(1002)
  const sheet = `/user/smartGrading/export/homework/${scheduled.id}/scoreList/excel/base64`
  expect((await call('POST', sheet)).code).toBe(1002)
})

it('keeps the report as it was made until it is refreshed', async () => {
  const read = async () => (await call('GET', report(open.id))).data
  // No refresh is needed before this: the first read makes the report.
  const first = await read()
  expect(first).toMatchObject({ reportStatus: 'READY', isScored: true })
  // The first question has its picture as a plain address; the second would have an object with
  // `imgUrl`.
  const picture = await fetch(first.report.questions[0].questionImages[0])
  expect(picture.headers.get('content-type')).toBe('image/jpeg')

  const [work] = worksIn(server.state, smartWorks, { homeworkId: open.id })
  // Deleted directly in the table, so nothing but the comparison in `reportOf` can notice it.
  smartWorks(server.state).delete(work.id)
  // Only the status may differ: the figures and the time are still those of the first read.
  expect(await read()).toEqual({ ...first, reportStatus: 'OUTDATED' })
  await call('POST', `${report(open.id)}/refresh`)
  const second = await read()
  expect(second.reportStatus).toBe('READY')
  const counts = [first, second].map((reply) => reply.report.questions[0].matchedStudentCount)
  // Comparing the difference keeps the test independent of how many works the sample has.
  expect(counts[0] - counts[1]).toBe(1)
})
