/*
 * Joins the account routes, the sample accounts and the computer sign-in page into one area. A new
 * route list takes effect here once it is spread into the routes.
 */
import { defineArea } from '@service/school/area'
import { sampleAccounts } from '@service/school/samples'
import { authRoutes } from './authRoutes'
import { computerSignInRoutes } from './computerSignInRoutes'
import { contactRoutes } from './contactRoutes'
import { identityRoutes } from './identityRoutes'
import { versionRoutes } from './versionRoutes'

/**
 * The page's file is found relative to this module, whatever the working directory.
 */
export default defineArea({
  routes: [
    ...authRoutes,
    ...computerSignInRoutes,
    ...identityRoutes,
    ...contactRoutes,
    ...versionRoutes,
  ],
  samples: { default: [sampleAccounts] },
  webPages: [
    {
      path: '/computerSignIn',
      title: '登录电脑版',
      file: new URL('./webPages/computerSignIn.html', import.meta.url),
    },
  ],
})
