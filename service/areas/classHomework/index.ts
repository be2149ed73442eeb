import { defineArea } from '@service/school/area'
import { recordRoutes } from './recordRoutes'

/** What essay and word homework share. */
export default defineArea({ routes: recordRoutes })
