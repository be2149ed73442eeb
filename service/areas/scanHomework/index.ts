import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { scanHomework } from './homework'
import { sampleScanHomework } from './samples'

export default defineArea({
  homeworkKinds: [scanHomework],
  samples: { default: [sampleScanHomework], thousandWorks: [everyTwoWeeks(sampleScanHomework)] },
})
