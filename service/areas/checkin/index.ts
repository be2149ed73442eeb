import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { checkins } from './homework'
import { sampleCheckins } from './samples'

export default defineArea({
  homeworkKinds: [checkins],
  samples: { default: [sampleCheckins], thousandWorks: [everyTwoWeeks(sampleCheckins)] },
})
