// @vitest-environment node
import { expect, it } from 'vitest'
import { startTestService } from '@service/testing'

const { call, colleague } = await startTestService()

it.each(['correct', 'student', 'scoreLevel', 'export/v3', 'export/smartGrading'])(
  "keeps each teacher's record whole: %s",
  async (name) => {
    const path = `/user/config/${name}`
    const { data: original } = await call('GET', path)
    // A field that the service doesn't know has to survive being saved and read again.
    const changed = { ...original, fieldOfLaterVersion: 7 }
    expect((await call('POST', path, changed)).code).toBe(200)
    expect((await call('GET', path)).data).toEqual(changed)
    // The colleague still gets the first values, so a save changes neither the defaults nor
    // another teacher's record.
    expect((await colleague('GET', path)).data).toEqual(original)
  },
)
