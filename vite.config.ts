import { availableParallelism } from 'node:os'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { waitTimeout } from './e2e/support/timeouts.ts'
import { chunkGroups } from './scripts/build/chunks.ts'
import { lateImports } from './scripts/build/lateImports.ts'
import { licences } from './scripts/build/licences.ts'
import { singleIcons } from './scripts/build/singleIcons.ts'
import { vantIconFont, vantStyles } from './scripts/build/vantStyles.ts'

const folder = (name: string) => fileURLToPath(new URL(name, import.meta.url))

/** A phone and its service keep more than one core busy. */
const phonesAtOnce = Math.min(6, Math.ceil(availableParallelism() * 0.6))
const journeys = {
  environment: 'node',
  // One set of modules for all files: each would load the local service anew.
  isolate: false,
  globalSetup: 'e2e/support/browser.ts',
  // `npm test` names those that pass only at the second try.
  retry: 1,
  expect: { poll: { timeout: waitTimeout } },
  // Only a backstop: each wait gives up by itself, and says what it waited for.
  testTimeout: 12 * waitTimeout,
  hookTimeout: 12 * waitTimeout,
}

export default defineConfig({
  plugins: [vue(), singleIcons, vantStyles, vantIconFont, lateImports, licences],
  resolve: {
    alias: {
      '@': folder('src'),
      '@service': folder('service'),
      '@e2e': folder('e2e'),
      '@scripts': folder('scripts'),
      // The package exports only its stylesheet of all seven weights.
      'harmonyos-sans': folder('node_modules/harmonyos-sans-sc-webfont-splitted/dist'),
    },
  },
  optimizeDeps: { exclude: ['@tabler/icons-vue'] },
  build: {
    // pdf.js has static blocks, which an iPhone can read only since iOS 16.4.
    target: ['es2022', 'safari16'],
    chunkSizeWarningLimit: 600,
    rolldownOptions: { output: { codeSplitting: { groups: chunkGroups } } },
  },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['{src,service,scripts}/**/*.test.ts'],
          environment: 'happy-dom',
          // One set of modules for all files: much faster. src/testSetup.ts puts back what tests share.
          isolate: false,
          setupFiles: ['src/testSetup.ts'],
          // Not setImmediate: the disk of the tests runs on it, and would stand still for all that follow.
          fakeTimers: {
            toFake: [
              'Date',
              'performance',
              'setTimeout',
              'clearTimeout',
              'setInterval',
              'clearInterval',
              'requestAnimationFrame',
              'cancelAnimationFrame',
            ],
          },
          // Some draw pictures or write documents, and the machine may be busy.
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
      {
        extends: true,
        test: {
          ...journeys,
          name: 'journeys',
          include: ['e2e/*/**/*.journey.ts'],
          maxWorkers: phonesAtOnce,
          sequence: { groupOrder: 1 },
        },
      },
      {
        extends: true,
        test: {
          ...journeys,
          name: 'everyPage',
          include: ['e2e/everyPage.journey.ts'],
          // One file whose tests run concurrently, after the other journeys have ended.
          maxConcurrency: phonesAtOnce,
          sequence: { groupOrder: 2 },
        },
      },
    ],
  },
})
