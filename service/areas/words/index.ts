import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { wordHomework } from './homework'
import { wordBatches } from './records'
import { wordHomeworkRoutes } from './homeworkRoutes'
import { wordRoutes } from './routes'
import { sampleDictationExport, sampleWordBatches, sampleWordHomework } from './samples'

export default defineArea({
  routes: [...wordRoutes, ...wordHomeworkRoutes],
  homeworkKinds: [wordHomework],
  batchKinds: [wordBatches],
  samples: {
    default: [sampleWordHomework, sampleWordBatches, sampleDictationExport],
    thousandWorks: [everyTwoWeeks(sampleWordHomework, sampleWordBatches)],
  },
})
