// @vitest-environment node
import JSZip from 'jszip'
import { expect, it } from 'vitest'
import type { EssayRecord } from '@/api/essays/essays'
import { sampleEssays } from '@service/areas/essays/samples'
import { sampleTeacher } from '@service/school/samples'
import { callService, startTestService, timeToDraw } from '@service/testing'

/**
 * The tests share one service, so what one of them saves is still there for the next.
 */
const { server, call } = await startTestService()

/**
 * Uses fetch directly, so a request carries only the headers given here and no token unless a test
 * adds one.
 */
const download = (path: string, init?: RequestInit) =>
  fetch(`${server.url}/xcx/api/user/record/export/${path}`, init)

/**
 * A .docx file is a zip archive with its text in word/document.xml. Removing the tags joins pieces
 * of text that the markup separates, so a whole sentence can be found.
 */
async function textOf(reply: Response): Promise<string> {
  const { files } = await JSZip.loadAsync(await reply.arrayBuffer())
  return (await files['word/document.xml'].async('string')).replace(/<.*?>/g, '')
}

it('exports the current state of an essay without a session', timeToDraw, async () => {
  const id = sampleEssays(server).oldBookshop.id
  // The score is changed first and the result read afterwards, so the document is compared with
  // the edited essay.
  await call('POST', `/user/record/info/saveScore/${id}`, { score: 17.5 })
  const { data } = await call('GET', `/user/record/info/result/v2/${id}`)
  const { correctResult } = data as EssayRecord

  const word = await textOf(await download(`word/v2/${id}`))
  const { overallComment, modelPolish, commentV2 } = correctResult!
  expect(word).toContain('17.5 / 30')
  expect(word).toContain(overallComment)
  // Finding the last line shows that the version is printed to its end.
  expect(word).toContain(modelPolish!.split('\n').at(-1))
  for (const { content } of commentV2!.correctError!) expect(word).toContain(content)

  const pdf = await (await download(`zw/pdf/${id}`)).text()
  expect(pdf.slice(0, 5)).toBe('%PDF-')
  // An unknown id is answered with a refusal in JSON instead of a file.
  expect(await (await download('zw/pdf/1')).json()).toMatchObject({ code: 1002 })
})

it('exports a polished version, in English with its translation', timeToDraw, async () => {
  const id = sampleEssays(server).autumnCakes.id
  const { data } = await call('GET', `/user/record/info/result/v2/${id}`)
  const [{ en, zh }] = data.correctResult.modelPolishTranslationList
  const plain = await textOf(await download(`modelPolish/${id}`))
  expect(plain).toContain(en)
  // The plain download must leave out the translation; otherwise finding it below would prove
  // nothing about exportTranslation.
  expect(plain).not.toContain(zh)

  const body = sampleTeacher
  const { token } = (await callService(server)('POST', '/user/auth/login/password', { body })).data
  // The same request is sent with and without a token, so the session alone explains the different
  // replies.
  const request = (headers: Record<string, string>) =>
    download(`polish/v2/${id}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json', ...headers },
      body: JSON.stringify({ type: 2, exportTranslation: true }),
    })
  expect(await textOf(await request({ token }))).toContain(zh)
  expect(await (await request({})).json()).toMatchObject({ code: 2001 })
})
