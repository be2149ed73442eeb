/*
 * Checks that files within a value become base64 data URLs in the JSON, and that a value without
 * files gives undefined.
 */
import { expect, it } from 'vitest'
import { jsonWithFiles } from './jsonWithFiles'

it('writes each file as its data URL, in its place', async () => {
  const photo = (text: string) => new Blob([text], { type: 'image/jpeg' })
  // The quotes in the id and the note that resembles a placeholder must come through unchanged.
  const body = { id: '"1"', pages: [photo('a'), photo('bc')], note: 'file 0.5' }
  const json = await jsonWithFiles(body)
  expect(json?.type).toBe('application/json')
  expect(JSON.parse(await json!.text())).toEqual({
    ...body,
    pages: ['data:image/jpeg;base64,YQ==', 'data:image/jpeg;base64,YmM='],
  })
  expect(await jsonWithFiles({ id: 1, note: null })).toBeUndefined()
  expect(await jsonWithFiles(undefined)).toBeUndefined()
})
