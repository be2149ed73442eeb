import { defineArea } from '@service/school/area'
import { batchRoutes } from './batchRoutes'
import { noticeRoutes } from './noticeRoutes'
import { recordRoutes } from './recordRoutes'

/** What several kinds of homework share. */
export default defineArea({ routes: [...recordRoutes, ...batchRoutes, ...noticeRoutes] })
