// @vitest-environment node
import { ESLint } from 'eslint'
import { expect, it } from 'vitest'

/**
 * Without options, ESLint looks up the project's configuration itself. The paths below only decide
 * which rules apply; the files need not exist.
 */
const eslint = new ESLint()

/** The rules of the project's own configuration that the code breaks as this file. */
async function brokenRules(filePath: string, code: string) {
  // In a Vue file the code must stand in a script block to be linted as TypeScript.
  const text = filePath.endsWith('.vue') ? `<script setup lang="ts">\n${code}\n</script>\n` : code
  const [{ messages }] = await eslint.lintText(text, { filePath })
  // A syntax error has no rule, so its message stands in and shows up in the failed test. Reports
  // on unused names are dropped, because the samples import things that they never use.
  return messages.map(({ ruleId, message }) => ruleId ?? message).filter((id) => !/unused/.test(id))
}

const imports = 'project/imports'
const global = 'no-restricted-globals'
const property = 'no-restricted-properties'

it.each([
  ['src/utils/a/b.ts', `import { a } from '../a'`, imports],
  ['src/pages/zw/a.vue', `import A from './../A.vue'`, imports],
  ['src/utils/a.test.ts', `await import('../a')`, imports],
  ['service/a/b.ts', 'await import(`../${name}.ts`)', imports],
  ['e2e/a/b.journey.ts', `export { a } from '..'`, imports],
  ['scripts/a/b.ts', `export * from '../a'`, imports],
  ['src/api/a/b.ts', `type A = import('../a').A`, imports],

  ['src/main.ts', `import type { A } from '@service/a'`, imports],
  ['src/api/a.test.ts', `import { a } from '@service/a'`, imports],
  ['src/pages/zw/a.vue', `import { a } from '@e2e/a'`, imports],
  ['src/platform/a.ts', `await import('@scripts/a')`, imports],
  ['src/utils/a.ts', `import { a } from '/service/a'`, imports],

  ['service/a.ts', `import { a } from '@/api/a'`, imports],
  ['service/a.ts', `import { type A } from '@/api/a'`, imports],
  ['service/a.ts', `import type { A } from '@/utils/a'`, imports],
  ['service/a.ts', `import { routes } from '@/config/routes'`, imports],
  ['service/a.test.ts', `import { a } from '@e2e/a'`, imports],
  ['service/core/a.ts', `import type { A } from '@service/school/a'`, imports],
  ['service/core/a.ts', `import { a } from '@service/areas/a/b'`, imports],
  ['service/school/a.ts', `import { a } from '@service/areas/a/b'`, imports],

  ['src/pages/new-area/a.vue', `import A from '@/pages/zw/components/A.vue'`, imports],
  ['src/pages/zw/a.test.ts', `import { a } from '@/pages/zwMore/a'`, imports],

  ['src/platform/a.ts', `import type { A } from '@/config/a'`, imports],
  ['src/platform/A.vue', `import { a } from '@/utils/a'`, imports],
  ['src/api/a.ts', `import A from '@/components/A.vue'`, imports],
  ['src/stores/a.ts', `await import('@/pages/zw/a')`, imports],
  ['src/utils/a.ts', `export { a } from '@/components/a'`, imports],
  ['src/components/A.vue', `import { a } from '@/pages/zw/a'`, imports],

  ['src/pages/zw/a.vue', `localStorage.getItem('a')`, global],
  ['src/utils/a.ts', `sessionStorage.clear()`, global],
  ['src/stores/a.ts', `indexedDB.open('a')`, global],
  ['src/main.ts', `caches.open('a')`, global],
  ['src/components/A.vue', `window.localStorage.clear()`, property],
  ['src/api/a.ts', `globalThis['sessionStorage'].clear()`, property],
  ['src/utils/a.ts', `const { indexedDB: database } = self`, property],
  ['src/utils/a.ts', `window.document.cookie = 'a=1'`, property],

  ['service/a.ts', `const a = { ...{ id, name }, more }`, 'no-restricted-syntax'],
  ['src/pages/zw/a.vue', `const a = { ...{ id, name } }`, 'no-restricted-syntax'],
])('refuses in %s: %s', async (file, code, rule) => {
  // The whole list is compared, so a sample must break its one rule exactly once and no other.
  expect(await brokenRules(file, code)).toEqual([rule])
})

// The counterparts of the cases above, which keep the rules from growing too strict.
// `src/pages/loadPage.ts` belongs to no area, because it lies directly in `src/pages`, and may
// therefore import from any. The last case shows that a spread with a condition stays allowed,
// unlike the spread of a plain object literal.
it.each([
  ['src/pages/zw/upload/a.vue', `import { a } from '@/pages/zw/a'; import B from './B.vue'`],
  ['src/pages/loadPage.ts', `import Home from './index/index.vue'`],
  ['src/components/A.vue', `import { a } from '@/utils/a'; import { ref } from 'vue'`],
  ['src/utils/a.test.ts', `import A from '@/components/A.vue'; sessionStorage.clear()`],
  ['src/platform/a.ts', `window.localStorage.clear(); indexedDB.open('a')`],
  ['service/a.ts', `import type { A } from '@/api/a'; export type { B } from '@/api/b'`],
  ['service/a.test.ts', `import { routes } from '@/config/routes'`],
  ['service/areas/a/b.ts', `import { a } from '@service/school/a'`],
  ['e2e/a.journey.ts', `import { a } from '@service/a'; localStorage.clear()`],
  ['src/utils/a.ts', `const a = { ...base, ...(id && { id }) }`],
])('allows in %s: %s', async (file, code) => {
  expect(await brokenRules(file, code)).toEqual([])
})

// Templates have rules of their own, and `brokenRules` can only put code into a script.
it.each([
  ['<img src="a.png" />', 'vue/no-restricted-html-elements'],
  ['<div :class="{ ...{ open } }" />', 'vue/no-restricted-syntax'],
  ['<RemotePicture :src="`${cdnBaseUrl}a.png`" />', 'vue/no-restricted-syntax'],
])('refuses in a template: %s', async (html, rule) => {
  const text = `<template>\n  ${html}\n</template>\n`
  const [{ messages }] = await eslint.lintText(text, { filePath: 'src/pages/zw/a.vue' })
  // Nothing is filtered here, as these samples import nothing that could go unused.
  expect(messages.map(({ ruleId }) => ruleId)).toEqual([rule])
})
