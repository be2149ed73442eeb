import { authRoutes } from './auth'
import { dictionaryRoutes } from './dictionaries'
import type { Route } from './http/router'
import { identityRoutes } from './identity'
import { versionRoutes } from './version'

/** Every call of the API, one list for each family of paths. */
export const routes: Route[] = [
  ...authRoutes,
  ...identityRoutes,
  ...dictionaryRoutes,
  ...versionRoutes,
]
