/*
 * Keeps the route table in step with the page files and with the addresses that the sources write
 * out, checking both against one set of paths.
 */
import { expect, it } from 'vitest'
import { routes } from './routes'

const paths = new Set(routes.map(({ path }) => path))
const pages = import.meta.glob(['../pages/**/*.vue', '!**/components/**'])
const sources = import.meta.glob<string>(['../**/*.{ts,vue}', '!**/*.test.ts'], {
  query: '?raw',
  import: 'default',
  eager: true,
})

it('has an entry for every page file, and a file for every entry', () => {
  // The key "../pages/my/index.vue" becomes "pages/my/index", the form in which routes hold their
  // paths.
  const files = Object.keys(pages).map((file) => file.slice('../'.length, -'.vue'.length))
  expect(files.sort()).toEqual([...paths].sort())
})

it('has every page address that the code names in full', () => {
  // An address may go on with a query, but one that continues with "${" is skipped, as its path
  // isn't complete.
  const unknown = Object.entries(sources).flatMap(([file, text]) =>
    // A mini program has pages of its own.
    [
      ...text
        .replace(/(openMiniProgram|shareSheet)\([^)]*\)/g, '')
        .matchAll(/['"`]\/(pages\/[\w/-]+)(?![\w/$-])/g),
    ]
      .filter(([, path]) => !paths.has(path))
      .map(([address]) => `${file}: ${address}`),
  )
  expect(unknown).toEqual([])
})
