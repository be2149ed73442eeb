/*
 * Leads through the textbooks from type to version, volume, unit and words, where the ids in one
 * reply are what the next request sends. The ids are joined names, as in the catalogue, so each
 * step finds its entries by comparing strings. The last route is apart from this path and looks up
 * words that are given one to a line.
 */
import { listOf, text } from '@service/core/http/fields'
import { route } from '@service/school/route'
import { lookUp, volumes } from './catalogue'

const path = '/user/zc/textbook/english'

/**
 * A set keeps the order of first appearance; the filter drops the empty version of a type that has
 * none.
 */
const withoutRepeats = (names: string[]) => [...new Set(names)].filter(Boolean)

export const englishWordRoutes = [
  route('POST', `${path}/list`, () =>
    withoutRepeats(volumes.map(({ type }) => type)).map((name) => ({ id: name, name })),
  ),

  route('GET', `${path}/version/list`, ({ query }) => {
    const typeId = query.typeId
    const ofType = volumes.filter(({ type }) => type === typeId)
    return withoutRepeats(ofType.map(({ version }) => version)).map((name) => ({
      id: `${typeId}${name}`,
      name,
    }))
  }),

  route('GET', `${path}/gradeVolume/list`, ({ query }) =>
    volumes
      .filter(({ type, version }) => `${type}${version}` === query.versionId)
      .map(({ id, name }) => ({ volumeId: id, volumeName: name })),
  ),

  route('GET', `${path}/unit/list`, ({ query }) =>
    (volumes.find(({ id }) => id === query.volumeId)?.units ?? []).map(({ id, name, words }) => ({
      id,
      name,
      wordCount: words.length,
    })),
  ),

  route('POST', `${path}/word/list/byUnits`, ({ body }) => {
    const units = volumes.flatMap((volume) => volume.units)
    // Words follow the order of the requested ids; an unknown id adds nothing, and a repeated one
    // adds its words again.
    return listOf(body.unitIds).flatMap((id) => units.find((unit) => unit.id === id)?.words ?? [])
  }),

  route('POST', '/user/zc/question/wordInfo', ({ body }) =>
    text(body.words)
      .split('\n')
      .map((line) => line.trim())
      .filter(Boolean)
      .map(lookUp),
  ),
]
