import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'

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

export default defineConfig({
  plugins: [vue(), singleIcons],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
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
          include: ['src/**/*.test.ts', 'service/**/*.test.ts'],
          environment: 'happy-dom',
          // One set of modules for all files: much faster. src/testSetup.ts puts back what tests share.
          isolate: false,
          setupFiles: ['src/testSetup.ts'],
          // Some draw pictures or write documents, and the machine may be busy.
          testTimeout: 60_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'journeys',
          include: ['e2e/**/*.journey.ts'],
          environment: 'node',
          globalSetup: 'e2e/browser.ts',
          // A machine that has never run the app takes its time.
          testTimeout: 180_000,
          hookTimeout: 180_000,
        },
      },
    ],
  },
})
