import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { commonHomework } from './homework'
import { sampleCommonHomework } from './samples'

export default defineArea({
  homeworkKinds: [commonHomework],
  samples: {
    default: [sampleCommonHomework],
    thousandWorks: [everyTwoWeeks(sampleCommonHomework)],
  },
})
