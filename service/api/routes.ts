import type { Route } from '@service/core/http/router'
import { agentRoutes } from '@service/areas/agents/routes'
import { authRoutes } from '@service/areas/account/authRoutes'
import { batchExportRoutes } from '@service/areas/exports/batchRoutes'
import { classRoutes } from '@service/areas/classes/routes'
import { computerSignInRoutes } from '@service/areas/account/computerSignInRoutes'
import { configRoutes } from '@service/areas/preferences/routes'
import { contactRoutes } from '@service/areas/account/contactRoutes'
import { customPolishRoutes } from '@service/areas/essays/polishing/routes'
import { dictionaryRoutes } from '@service/areas/dictionaries/routes'
import { essayEditRoutes } from '@service/areas/essays/editRoutes'
import { essayExportRoutes } from '@service/areas/essays/exports/routes'
import { essayPictureRoutes } from '@service/areas/essays/pictureRoutes'
import { essayRoutes } from '@service/areas/essays/routes'
import { exportRoutes } from '@service/areas/exports/routes'
import { homeworkRoutes } from '@service/areas/essays/homeworkRoutes'
import { identityRoutes } from '@service/areas/account/identityRoutes'
import { kingKongRoutes } from '@service/areas/home/kingKongRoutes'
import { marketingRoutes } from '@service/areas/home/marketingRoutes'
import { questionRoutes } from '@service/areas/questions/routes'
import { smartWorkRoutes } from '@service/areas/smartHomework/routes'
import { storageRoutes } from '@service/areas/upload/routes'
import { taskRoutes } from '@service/areas/tasks/routes'
import { versionRoutes } from '@service/areas/account/versionRoutes'
import { wordWorkRoutes } from '@service/areas/words/routes'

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
