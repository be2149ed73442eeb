/** One import. Both paths start at the project's root: 'src/api/paging'. */
export interface Import {
  from: string
  to: string
  isTypeOnly: boolean
}

/** For each layer, the folders that it must not import. Unit tests may, for their setup. */
const layersAbove: Record<string, string[]> = {
  'src/platform': [
    'src/config',
    'src/api',
    'src/stores',
    'src/utils',
    'src/components',
    'src/pages',
  ],
  'src/config': ['src/components', 'src/pages'],
  'src/api': ['src/components', 'src/pages'],
  'src/stores': ['src/components', 'src/pages'],
  'src/utils': ['src/components', 'src/pages'],
  'src/components': ['src/pages'],
  'service/core': ['service/school', 'service/areas'],
  'service/school': ['service/areas'],
}

const isIn = (path: string, ...folders: string[]) =>
  folders.some((folder) => `${path}/`.startsWith(`${folder}/`))

/** 'zw' for 'src/pages/zw/upload/index.vue'; nothing for the files directly in src/pages. */
const pageArea = (path: string) => /^src\/pages\/([^/.]+)(\/|$)/.exec(path)?.[1]

/** Why the import is not allowed; nothing when it is. */
export function boundaryViolation({ from, to, isTypeOnly }: Import): string | undefined {
  const isTest = from.endsWith('.test.ts')

  if (isIn(from, 'src') && isIn(to, 'service', 'e2e', 'scripts')) {
    return 'The app imports nothing from service/, e2e/ or scripts/. A unit test stubs the service; a test that needs both is a journey.'
  }

  if (isIn(from, 'service') && isIn(to, 'src', 'e2e', 'scripts')) {
    const isApiType = isTypeOnly && isIn(to, 'src/api')
    // Sample data names pages by their address, and tests check that those pages exist.
    const isRouteCheck = isTest && to === 'src/config/routes'
    if (isApiType || isRouteCheck) return
    return 'From outside service/, the service imports only types of src/api, with `import type`.'
  }

  const [fromArea, toArea] = [pageArea(from), pageArea(to)]
  if (fromArea && toArea && fromArea !== toArea) {
    return `pages/${fromArea} must not import pages/${toArea}. Move what both need to src/components or src/utils.`
  }

  if (isTest) return
  for (const [layer, above] of Object.entries(layersAbove)) {
    const folder = isIn(from, layer) && above.find((folder) => isIn(to, folder))
    if (folder) return `${layer} must not import ${folder}, which is a layer above it.`
  }
}
