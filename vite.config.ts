import { availableParallelism } from 'node:os'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { waitTimeout } from './e2e/support/timeouts.ts'

/** Loads the icons that a file names, instead of the whole set of 6000. */
const singleIcons: Plugin = {
  name: 'single-icons',
  transform: (code) =>
    code.replace(/import \{([^}]*)\} from ['"]@tabler\/icons-vue['"]/g, (_, names: string) =>
      names
        .split(',')
        .map((name) => name.trim().split(' as '))
        .filter(([icon]) => icon)
        .map(([icon, alias = icon]) => `import ${alias} from '${iconFolder}/${icon}.mjs'`)
        .join(';'),
    ),
}
const iconFolder = '@tabler/icons-vue/dist/esm/icons'

/**
 * The built app has the looks of those parts of Vant that its files name, instead of all ninety. The
 * font of Vant's icons is a file of its own: few pages show one of them.
 */
const usedLooks: Plugin = {
  name: 'used-looks',
  apply: 'build',
  transform(code, id) {
    if (id.endsWith('/vant/lib/index.css')) return ''
    return code.replace(/import \{([^}]*)\} from ['"]vant['"]/g, (line, names: string) =>
      [line, ...Array.from(names.matchAll(/(\w+) as /g), ([, part]) => looksOf(part))].join(';'),
    )
  },
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle)) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      file.source = String(file.source).replace(/url\(data:font[^,]*,([^)]*)\)/g, (_, font) => {
        const source = Buffer.from(font, 'base64')
        const icons = this.emitFile({ type: 'asset', name: 'icons.woff2', source })
        return `url(/${this.getFileName(icons)})`
      })
    }
  },
}
/** PullRefresh: vant/es/pull-refresh/style/index */
const looksOf = (part: string) =>
  `import 'vant/es/${part.replace(/\B[A-Z]/g, '-$&').toLowerCase()}/style/index'`

const folder = (name: string) => fileURLToPath(new URL(name, import.meta.url))

/** A phone and its service keep more than one core busy. */
const phonesAtOnce = Math.min(6, Math.ceil(availableParallelism() * 0.6))
const journeys = {
  environment: 'node',
  globalSetup: 'e2e/support/browser.ts',
  // `npm test` names those that pass only at the second try.
  retry: 1,
  expect: { poll: { timeout: waitTimeout } },
  // Only a backstop: each wait gives up by itself, and says what it waited for.
  testTimeout: 12 * waitTimeout,
  hookTimeout: 12 * waitTimeout,
}

export default defineConfig({
  plugins: [vue(), singleIcons, usedLooks],
  resolve: {
    alias: {
      '@': folder('src'),
      '@service': folder('service'),
      '@e2e': folder('e2e'),
      '@scripts': folder('scripts'),
    },
  },
  optimizeDeps: { exclude: ['@tabler/icons-vue'] },
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 600,
    rolldownOptions: {
      output: {
        // One chunk for the view library and one for the start: on a slow line each file more is a wait.
        codeSplitting: {
          groups: [
            {
              name: 'vendor',
              test: /node_modules[\\/](vue|@vue|pinia|vant|@vant)[\\/]/,
              priority: 1,
            },
            { name: 'start', tags: ['$initial'] },
          ],
        },
      },
    },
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
