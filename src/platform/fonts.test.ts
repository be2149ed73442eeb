/*
 * Checks which slices of a font are requested and when they are applied. A fake `FontFace` records
 * each load and a fake `document.fonts` each addition, so the tests can hold back or fail the
 * downloads and compare the order of both lists.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { loadSlicedFont } from './fonts'

/**
 * The page text `作文 1` has the code points 4f5c, 6587, 20 and 31. Read from the last rule,
 * `common` takes the first two, which leaves nothing for `overlapped`, and `latin` takes the rest.
 */
const css = [
  ['latin', 'U+20-7e'],
  ['rare', 'U+9f98'],
  ['overlapped', 'U+4f5c'],
  ['common', 'U+4e00, U+4f5b-4f5c,U+6587'],
]
  .map(([name, range]) => `@font-face{font-family:Other;src:${name};unicode-range:${range}}`)
  .join('')

function stubFonts(load: () => Promise<void>) {
  const requested: string[] = []
  const added: string[] = []
  class Face {
    constructor(
      readonly family: string,
      readonly source: string,
    ) {}
    load() {
      requested.push(this.source)
      return load()
    }
  }
  vi.stubGlobal('FontFace', Face)
  document.body.textContent = '作文 1'
  const fonts = { add: (face: Face) => added.push(`${face.family} ${face.source}`) }
  // Must be configurable, or it could not be deleted after the test.
  Object.defineProperty(document, 'fonts', { value: fonts, configurable: true })
  onTestFinished(() => void Reflect.deleteProperty(document, 'fonts'))
  onTestFinished(() => void vi.unstubAllGlobals())
  return { requested, added }
}

it('loads only the slices for the present text, and applies the font when they are there', async () => {
  let arrive!: () => void
  const arrival = new Promise<void>((resolve) => (arrive = resolve))
  const { requested, added } = stubFonts(() => arrival)
  const loading = loadSlicedFont('App', css)
  await vi.waitFor(() => expect(requested).toEqual(['common', 'latin']))
  expect(added).toEqual([])
  arrive()
  await loading
  expect(added).toEqual(['App latin', 'App rare', 'App overlapped', 'App common'])
})

it('keeps the other slices when one fails', async () => {
  const { added } = stubFonts(() => Promise.reject(new Error('offline')))
  await expect(loadSlicedFont('App', css)).rejects.toThrow('offline')
  // The failure reaches the caller, yet all four slices are added.
  expect(added).toHaveLength(4)
})
