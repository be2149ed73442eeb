// @vitest-environment node
import { expect, it } from 'vitest'
import { callService, startTestService } from '@service/testing'

/**
 * Both tests use this server; the first acts as a signed-in teacher, the second makes a caller
 * without a session.
 */
const { server, call } = await startTestService()

it('saves a valid identity for the teacher and refuses an invalid one', async () => {
  const save = (body: unknown) => call('POST', '/user/auth/identify/save', body)

  expect((await save({ stage: 'HIGH', subject: 'Physics' })).code).toBe(200)
  // Physics is among the subjects that PRIMARY leaves out, and KINDERGARTEN accepts just its own
  // fixed subject.
  expect((await save({ stage: 'PRIMARY', subject: 'Physics' })).code).toBe(400)
  expect((await save({ stage: 'KINDERGARTEN', subject: 'Chinese' })).code).toBe(400)
  // The refused calls left the saved identity alone, and the role is the default because the body
  // had none.
  const { data } = await call('GET', '/user/auth/identify/info')
  expect(data).toEqual({ stage: 'HIGH', subject: 'Physics', role: 'TEACHER' })
})

it('offers subjects before anybody signs in, and none where there is nothing to choose', async () => {
  const callSignedOut = callService(server)
  for (const { value } of (await callSignedOut('GET', '/user/auth/identify/stages')).data) {
    const { data } = await callSignedOut('GET', `/user/auth/identify/subjects/${value}`)
    const labels = data.map(({ label }: { label: string }) => label)
    const hasSubjects = !['KINDERGARTEN', 'VOCATIONAL'].includes(value)
    // The stage is passed as the message, so a failure names it.
    expect(labels.includes('语文'), value).toBe(hasSubjects)
  }
})
