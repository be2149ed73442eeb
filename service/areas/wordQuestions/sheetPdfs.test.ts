// @vitest-environment node
import { expect, it, onTestFinished, vi } from 'vitest'
import { startTestService } from '@service/testing'
import { sampleWordQuestions } from './samples'

/**
 * Both tests use the same service, and with it the same questions and printings.
 */
const { server, call, colleague } = await startTestService()
/**
 * `spellings` is of a type that has a page to print; `meadow` is a dictation and has none.
 */
const { spellings, meadow } = sampleWordQuestions(server)

it('says so when there is no browser to print with, and tries again at the next request', async () => {
  // No browser can be started from this path, so each printing fails.
  vi.stubEnv('CHROMIUM_PATH', '/nowhere')
  // A failed printing is logged, which would clutter the output of the test.
  vi.spyOn(console, 'error').mockReturnValue()
  onTestFinished(() => void vi.unstubAllEnvs())
  const request = () => call('GET', `/user/zc/question/pdf/${spellings.id}/0`)

  // The request that reports the failure also discards it. The second round therefore sees
  // "Making" again instead of the old error.
  for (let round = 0; round < 2; round += 1) {
    expect((await request()).data.status).toBe('Making')
    await expect.poll(request).toMatchObject({ code: 500, msg: expect.stringContaining('浏览器') })
  }
  // The last failure was already reported, so this request starts another printing.
  const { data } = await call('GET', `/user/zc/question/pdfStatus/${spellings.id}`)
  expect(data.status).not.toBe('Completed')
})

// The two refusals differ: 400 comes from the missing sheet page, 1002 from the lookup of the
// question.
it("prints neither a question without a sheet nor another teacher's", async () => {
  expect((await call('GET', `/user/zc/question/pdf/${meadow.id}/0`)).code).toBe(400)
  expect((await colleague('GET', `/user/zc/question/pdf/${spellings.id}/0`)).code).toBe(1002)
})
