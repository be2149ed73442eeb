/*
 * Sets up ESLint for the whole project: the recommended rules for TypeScript and Vue come first,
 * then the project's own limits on imports, browser storage and picture elements. Blocks with
 * `files` hold only for matching paths, and where two blocks set the same rule for a file, the
 * later one wins; this is how the last block lifts `no-console` for the code that runs outside the
 * app. The import rule lives in this repository, and its version is a hash of its sources.
 */
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { defineConfig, globalIgnores } from 'eslint/config'
import vue from 'eslint-plugin-vue'
import tseslint from 'typescript-eslint'
import { importRule } from './scripts/lint/importRule'

/** ESLint's cache does not notice that a rule's code has changed, only that a version has. */
const version = createHash('sha1')
  .update(readFileSync(new URL('scripts/lint/importRule.ts', import.meta.url)))
  .update(readFileSync(new URL('scripts/lint/boundaries.ts', import.meta.url)))
  .digest('hex')

/**
 * Barred in two ways: as bare globals and as properties of any object. `cookie` is added only to
 * the second list, since it is reached through `document`.
 */
const browserStorage = ['localStorage', 'sessionStorage', 'indexedDB', 'caches', 'cookieStore']
const storageMessage = 'Only src/platform touches browser storage. Use @/platform/storage or files.'

/**
 * Finds `{ ...{ a: 1 } }`, which says no more than `{ a: 1 }`. A conditional spread such as
 * `...(ok && { a: 1 })` is allowed, because there the literal is not the direct child of the
 * spread.
 */
const literalSpread = {
  selector: 'ObjectExpression > SpreadElement > ObjectExpression',
  message: 'Write the properties themselves instead of spreading an object literal.',
}

/**
 * Finds the name placed straight into a template, as in `${cdnBaseUrl}/a.png`. Like the selector
 * above, it is listed under two rules: the plain one covers scripts and the `vue/` one covers
 * templates, so a new selector belongs in both.
 */
const inventedFile = {
  selector: 'TemplateLiteral > Identifier[name="cdnBaseUrl"]',
  message: 'Use contentUrl() of @/config/contentFiles, which knows the files of that host.',
}

// A later block replaces a rule's options and does not add to them: give each rule one block.
export default defineConfig(
  globalIgnores(['dist', '.cache', 'service/content']),
  tseslint.configs.recommended,
  vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: tseslint.parser } },
  },
  {
    rules: {
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      // The formatter decides on layout.
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/html-indent': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/first-attribute-linebreak': 'off',
      'vue/block-order': ['error', { order: ['script', 'template', 'style'] }],
      'no-restricted-syntax': ['error', literalSpread, inventedFile],
      'vue/no-restricted-syntax': ['error', literalSpread, inventedFile],
      'no-console': ['error', { allow: ['warn', 'error'] }],
    },
  },
  {
    // Who may import whom is written in scripts/lint/boundaries.ts.
    plugins: { project: { meta: { name: 'project', version }, rules: { imports: importRule } } },
    rules: { 'project/imports': 'error' },
  },
  {
    files: ['src/**'],
    ignores: ['src/platform/**', '**/*.test.ts', 'src/testSetup.ts', 'src/testSupport.ts'],
    rules: {
      'no-restricted-globals': [
        'error',
        ...browserStorage.map((name) => ({ name, message: storageMessage })),
      ],
      // On any object, which covers `window.`, `globalThis.`, `self.` and `window.document.`.
      'no-restricted-properties': [
        'error',
        ...[...browserStorage, 'cookie'].map((property) => ({ property, message: storageMessage })),
      ],
    },
  },
  {
    files: ['src/**/*.vue'],
    ignores: ['src/platform/**', 'src/components/ui/RemotePicture.vue'],
    rules: {
      'vue/no-restricted-html-elements': [
        'error',
        {
          element: ['img', 'VanImage', 'van-image'],
          message: 'Use <RemotePicture>: it has a placeholder and a retry.',
        },
      ],
    },
  },
  { files: ['service/**', 'scripts/**', 'e2e/**'], rules: { 'no-console': 'off' } },
)
