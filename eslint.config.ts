import { defineConfig, globalIgnores } from 'eslint/config'
import vue from 'eslint-plugin-vue'
import tseslint from 'typescript-eslint'

/** Imports point one way: pages → components → api, stores, utils → platform. */
const above = {
  platform: ['@/config/*', '@/api/*', '@/stores/*', '@/utils/*', '@/components/*', '@/pages/*'],
  api: ['@/components/*', '@/pages/*'],
  stores: ['@/components/*', '@/pages/*'],
  utils: ['@/components/*', '@/pages/*'],
  components: ['@/pages/*'],
}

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
      'no-console': ['error', { allow: ['warn', 'error'] }],
    },
  },
  Object.entries(above).map(([folder, patterns]) => ({
    files: [`src/${folder}/**`],
    ignores: ['**/*.test.ts'],
    rules: { 'no-restricted-imports': ['error', { patterns }] },
  })),
  { files: ['service/**', 'scripts/**', 'e2e/**'], rules: { 'no-console': 'off' } },
)
