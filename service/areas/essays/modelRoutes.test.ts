// @vitest-environment node
import { expect, it } from 'vitest'
import type { ModelEssayRecord } from '@/api/essays/modelEssays'
import { startTestService } from '@service/testing'
import { sampleEssayHomework, sampleEssays, sampleModelEssays } from './samples'

const { server, call, colleague } = await startTestService()
const path = '/user/homework/model'

const idsOf = (essays: ModelEssayRecord[]) => essays.map(({ answerId }) => answerId)

it('lists the model essays of a homework, and of all works page by page', async () => {
  const { commented, plain } = sampleModelEssays(server)
  // This essay is not in the homework listed below, so it shows up in the page of all works but
  // not in that list.
  const free = sampleEssays(server).invitationLetter
  const list = `${path}/listByHomeworkId/${sampleEssayHomework(server).open.id}`
  const page = async (search: object, as = call) =>
    idsOf((await as('POST', `${path}/page`, { pageNo: 1, pageSize: 5, ...search })).data.records)

  expect((await call('POST', `${path}/comment/${free.id}`, { comment: '开头好' })).code).toBe(200)
  expect(idsOf((await call('POST', list)).data)).toEqual([commented.id, plain.id])
  expect((await page({})).sort()).toEqual([commented.id, plain.id, free.id].sort())
  // Three models at two a page leave one for the second page.
  expect(await page({ pageNo: 2, pageSize: 2 })).toHaveLength(1)
  expect(await page({ name: free.name })).toEqual([free.id])

  expect((await call('POST', `${path}/cancel/${plain.id}`)).code).toBe(200)
  expect(idsOf((await call('POST', list)).data)).toEqual([commented.id])

  // A colleague is refused the list of a homework, since its id has to be found for her first. The
  // page names no homework, so it succeeds and leaves out the essays that she may not see.
  expect((await colleague('POST', list)).code).not.toBe(200)
  expect(await page({}, colleague)).toEqual([])
})
