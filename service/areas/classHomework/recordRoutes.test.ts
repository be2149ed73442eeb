// @vitest-environment node
import { expect, it } from 'vitest'
import type { EssayQuestion } from '@/api/questions/questions'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { startTestService } from '@service/testing'

const { server, call, colleague } = await startTestService()

/**
 * Both tests share this homework and run in order, so the second starts from the name and settings
 * that the first left.
 */
const { id } = sampleEssayHomework(server).scheduled
const path = `/user/homework/manage/${id}`
const read = async () => (await call('GET', path)).data
const change = (changes: object) => call('PUT', path, changes)
/**
 * Sends the whole question with the changes laid over it, then reads it back. The name goes along
 * because the route refuses a change without one.
 */
const changeQuestion = async (changes: Partial<EssayQuestion> & { clearWordNumMax?: boolean }) => {
  const { questionInfo } = await read()
  await change({ name: '春天', questionInfo: { ...questionInfo, ...changes } })
  return (await read()).questionInfo
}

it('changes what is sent, and keeps the rest', async () => {
  const before = await read()
  const settings = { ...before.settings, broadcast: { times: 2 } }
  await change({ ...before, name: '春天', settings })
  // `broadcast` isn't sent this time and must survive beside the new setting.
  await change({ name: '春天', settings: { allowResubmit: true } })
  expect(await read()).toEqual({
    ...before,
    name: '春天',
    settings: { ...settings, allowResubmit: true },
  })

  expect((await change({ ...before, name: ' ' })).code).toBe(400)
  expect((await colleague('PUT', path, before)).code).toBe(1002)
})

it("changes the homework's own copy of its question", async () => {
  const { questionInfo } = await read()
  const source = `/user/question/info/get/${questionInfo.id}`
  // Read before the changes, to show later that editing the homework leaves the source question
  // alone.
  const official = (await call('GET', source)).data

  expect(await changeQuestion({ wordNumMax: 500, grade: 'GRADE_6' })).toMatchObject({
    wordNumMax: 500,
    gradeStr: '六年级',
  })
  // A null limit alone counts as not sent, so 500 stays. It takes the flag beside it to empty the
  // field, and the flag itself isn't kept.
  expect(await changeQuestion({ wordNumMax: null })).toMatchObject({ wordNumMax: 500 })
  const cleared = await changeQuestion({ wordNumMax: null, clearWordNumMax: true })
  expect(cleared.wordNumMax).toBeNull()
  expect(cleared).not.toHaveProperty('clearWordNumMax')
  expect((await call('GET', source)).data).toEqual(official)

  // For the question as a whole, a null is enough to remove it from the homework.
  await change({ name: '春天', questionInfo: null })
  expect((await read()).questionInfo).toBeNull()
})
