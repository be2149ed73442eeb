import type { Route } from '../http/router'
import { authRoutes } from './auth'
import { dictionaryRoutes } from './dict'
import { identityRoutes } from './identity'
import { storageRoutes } from './storage'
import { versionRoutes } from './version'

/** Every call of the API, one list for each family of paths. */
export const routes: Route[] = [
  ...authRoutes,
  ...identityRoutes,
  ...dictionaryRoutes,
  ...storageRoutes,
  ...versionRoutes,
]
