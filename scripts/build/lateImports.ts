import type { Plugin } from 'vite'

/**
 * Vite passes each `import()` of the built app to a helper of its own, with the list of files that
 * the module needs. This plugin puts src/platform/lateImport.ts in the helper's place.
 */
export const lateImports: Plugin = {
  name: 'late-imports',
  apply: 'build',
  enforce: 'pre',
  config: () => ({
    build: {
      modulePreload: {
        // Vite leaves out the script of a module that needs no other file.
        resolveDependencies: (script, files, { hostType }) =>
          hostType === 'js' ? [...new Set([script, ...files])] : files,
      },
    },
  }),
  load: {
    filter: { id: /^\0vite\/preload-helper/ },
    handler: () => `export { lateImport as __vitePreload } from '/src/platform/lateImport.ts'`,
  },
  generateBundle() {
    const ids = [...this.getModuleIds()]
    if (!ids.some((id) => id.endsWith('/src/platform/lateImport.ts'))) {
      this.error('Vite has renamed its preload helper: adapt the filter in lateImports.ts')
    }
  },
}
