// @vitest-environment node
import { expect, it } from 'vitest'
import type { EnTextbookEntry } from '@/api/words/englishTextbooks'
import type { EnWordInfo } from '@/api/words/englishWords'
import { startTestService } from '@service/testing'

/**
 * Started once, so both tests talk to the same service.
 */
const { call } = await startTestService()
const textbook = '/user/zc/textbook/english'
const list = async (path: string) =>
  (await call('GET', `${textbook}/${path}`)).data as EnTextbookEntry[]

it('leads from a textbook to as many words as each unit promises', async () => {
  const types: EnTextbookEntry[] = (await call('POST', `${textbook}/list`)).data
  const versions = await Promise.all(types.map(({ id }) => list(`version/list?typeId=${id}`)))
  // The third type has no versions: its volumes carry an empty version name, which the route
  // filters out, so its list is empty.
  expect(versions.map(({ length }) => length)).toEqual([2, 1, 0])

  const volumes = await list(`gradeVolume/list?versionId=${versions[0][0].id}`)
  // This list names its ids "volumeId" instead of "id", hence the cast.
  const [{ volumeId }] = volumes as unknown as Array<{ volumeId: string }>
  const units = await list(`unit/list?volumeId=${volumeId}`)
  expect(units.length).toBeGreaterThan(1)
  for (const { id, wordCount } of units) {
    const { data } = await call('POST', `${textbook}/word/list/byUnits`, { unitIds: [id] })
    // The promised count and the words come from two different routes, so each unit is asked for
    // on its own.
    expect(data).toHaveLength(wordCount!)
  }
})

it('describes the words that it knows', async () => {
  // A capital, a blank line, outer spaces and an unknown word: the blank line vanishes, so three
  // entries come back, and "Father" keeps its capital although it is looked up in lower case.
  const words = 'Father\n\n good morning \nsnowdrop'
  const { data } = await call('POST', '/user/zc/question/wordInfo', { words })
  const [father, goodMorning, snowdrop] = data as EnWordInfo[]
  expect(father).toEqual({
    word: 'Father',
    translations: [
      { translation: '父亲', partOfSpeech: 'n.' },
      { translation: '爸爸', partOfSpeech: 'n.' },
    ],
    pronunciations: [{ phonetic: '/ˈfɑːðə(r)/' }],
  })
  expect(goodMorning).toMatchObject({ translations: [{ translation: '早上好' }] })
  expect(snowdrop).toEqual({ word: 'snowdrop', translations: [], pronunciations: [] })
})
