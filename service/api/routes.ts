import type { Route } from '@service/http/router'
import { agentRoutes } from './agents'
import { authRoutes } from './auth'
import { batchExportRoutes } from './batchExports'
import { classRoutes } from './classes'
import { computerSignInRoutes } from './computerSignIn'
import { configRoutes } from './config'
import { contactRoutes } from './contact'
import { customPolishRoutes } from './customPolish'
import { dictionaryRoutes } from './dict'
import { essayEditRoutes } from './essayEdits'
import { essayExportRoutes } from './essayExports'
import { essayPictureRoutes } from './essayPictures'
import { essayRoutes } from './essays'
import { exportRoutes } from './exports'
import { homeworkRoutes } from './homework'
import { identityRoutes } from './identity'
import { kingKongRoutes } from './kingKong'
import { marketingRoutes } from './marketing'
import { questionRoutes } from './questions'
import { smartWorkRoutes } from './smartWorks'
import { storageRoutes } from './storage'
import { taskRoutes } from './tasks'
import { versionRoutes } from './version'
import { wordWorkRoutes } from './wordWorks'

/** Every call of the API, one list for each family of paths. */
export const routes: Route[] = [
  ...authRoutes,
  ...computerSignInRoutes,
  ...identityRoutes,
  ...dictionaryRoutes,
  ...storageRoutes,
  ...essayPictureRoutes,
  ...essayRoutes,
  ...essayEditRoutes,
  ...essayExportRoutes,
  ...customPolishRoutes,
  ...questionRoutes,
  ...classRoutes,
  ...homeworkRoutes,
  ...taskRoutes,
  ...wordWorkRoutes,
  ...smartWorkRoutes,
  ...exportRoutes,
  ...batchExportRoutes,
  ...configRoutes,
  ...contactRoutes,
  ...kingKongRoutes,
  ...agentRoutes,
  ...marketingRoutes,
  ...versionRoutes,
]
