// @vitest-environment node
import { expect, it } from 'vitest'
import { startTestService } from '@service/testing'

const { call } = await startTestService()

it('keeps what it does not know, and a late print does not undo a newer save', async () => {
  const path = '/user/zc/question/pyWord'
  // The field "extra" means nothing to the service, yet it has to survive every save.
  const sheet = {
    content: [],
    config: { title: '第一课', type: 0 },
    location: { height: 0 },
    extra: 7,
  }
  await call('POST', `${path}/save`, sheet)
  // Both titles used here contain the search text, and both types are asked for, so the sheet is
  // found before and after its change.
  const list = () =>
    call('POST', '/user/zc/question/page', { name: '第', types: ['PyToWord', 'WordToPy'] })
  const [{ id, type, typeStr }] = (await list()).data.records
  expect([type, typeStr]).toEqual(['PyToWord', '看拼音写词语'])

  const { data: printed } = await call('GET', `${path}/detail/${id}`)
  await call('POST', `${path}/update/${id}`, { ...printed, config: { title: '第二课', type: 1 } })
  // Made from the reply before the second save, so it still carries the old title. Only its
  // location may be stored.
  const drawn = { ...printed, location: { height: 9 } }
  await call('POST', `${path}/update/location/updateLocation/${id}`, drawn)

  expect((await call('GET', `${path}/detail/${id}`)).data).toMatchObject({
    config: { title: '第二课', type: 1 },
    location: { height: 9 },
    extra: 7,
  })
  // Name and type follow from the saved config: type 1 turns the sheet into WordToPy.
  expect((await list()).data.records[0]).toMatchObject({ name: '第二课', type: 'WordToPy' })
})
