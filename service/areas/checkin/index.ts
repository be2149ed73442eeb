/*
 * Puts the check-in area together for the service: its routes, its kind of homework, a page for
 * marking pictures, and its samples.
 */
import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { markingPage } from '@service/school/markingPage'
import { exportRoutes } from './exportRoutes'
import { checkins } from './homework'
import { checkinMarking } from './marking'
import { rankRoutes } from './ranks'
import { recordRoutes } from './recordRoutes'
import { sampleCheckins } from './samples'
import { taskRoutes } from './taskRoutes'

export default defineArea({
  routes: [...taskRoutes, ...recordRoutes, ...rankRoutes, ...exportRoutes, ...checkinMarking],
  homeworkKinds: [checkins],
  webPages: [
    {
      path: '/mobile/cooperate/clock/mobile/:id',
      title: '协同修改',
      // The id in the path is not read here: the page is the same for all works.
      write: () => markingPage,
    },
  ],
  samples: { default: [sampleCheckins], thousandWorks: [everyTwoWeeks(sampleCheckins)] },
})
