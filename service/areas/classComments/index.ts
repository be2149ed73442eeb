/*
 * Bundles the class comments' routes, homework kind and samples into one area, with the sample
 * repeated by `everyTwoWeeks` in the `thousandWorks` set.
 */
import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { classComments } from './homework'
import { commentRoutes } from './routes'
import { sampleClassComments } from './samples'

export default defineArea({
  routes: commentRoutes,
  homeworkKinds: [classComments],
  samples: {
    default: [sampleClassComments],
    thousandWorks: [everyTwoWeeks(sampleClassComments)],
  },
})
