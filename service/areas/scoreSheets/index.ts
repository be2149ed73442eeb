import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { scoreSheets } from './homework'
import { sampleScoreSheets } from './samples'

export default defineArea({
  homeworkKinds: [scoreSheets],
  samples: { default: [sampleScoreSheets], thousandWorks: [everyTwoWeeks(sampleScoreSheets)] },
})
