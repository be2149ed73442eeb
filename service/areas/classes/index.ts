/*
 * Joins the routes for classes, their teachers and their pupils into one area, and names its
 * default samples, of which the parents build on the classes.
 */
import { defineArea } from '@service/school/area'
import { sampleClasses } from '@service/school/samples'
import { sampleParents } from './parents'
import { pupilRoutes } from './pupilRoutes'
import { classRoutes } from './routes'
import { sampleColleagues } from './samples'
import { classTeacherRoutes } from './teacherRoutes'

export default defineArea({
  routes: [...classRoutes, ...classTeacherRoutes, ...pupilRoutes],
  samples: { default: [sampleClasses, sampleColleagues, sampleParents] },
})
