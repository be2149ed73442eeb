/*
 * Joins everything about word exercises into one area: the route lists, the homework and batch
 * kinds, a web page and the samples. The routes work on the same homework, batches and sheets that
 * the kinds named here define, so a new route list or kind takes effect only once it is entered
 * here.
 */
import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { wordHomework } from './homework'
import { wordBatches } from './records'
import { wordHomeworkRoutes } from './homeworkRoutes'
import { questionHomeworkRoutes } from './questionHomeworkRoutes'
import { questionRecordRoutes } from './questionRecordRoutes'
import { resultRoutes } from './resultRoutes'
import { submissionRoutes } from './submissionRoutes'
import { wordRoutes } from './routes'
import { statisticRoutes } from './statisticRoutes'
import {
  sampleDictationExport,
  sampleFirstGeneration,
  sampleWordBatches,
  sampleWordHomework,
} from './samples'

/**
 * The page's address is resolved against this module, so `markEditor.html` has to stay in
 * `webPages` beside it.
 */
export default defineArea({
  routes: [
    ...wordRoutes,
    ...wordHomeworkRoutes,
    ...questionHomeworkRoutes,
    ...questionRecordRoutes,
    ...submissionRoutes,
    ...resultRoutes,
    ...statisticRoutes,
  ],
  homeworkKinds: [wordHomework],
  batchKinds: [wordBatches],
  webPages: [
    {
      path: '/mobile/cooperate/zc/mobile/:id',
      title: '修改标注',
      file: new URL('./webPages/markEditor.html', import.meta.url),
    },
  ],
  samples: {
    default: [sampleWordHomework, sampleWordBatches, sampleFirstGeneration, sampleDictationExport],
    thousandWorks: [everyTwoWeeks(sampleWordHomework, sampleWordBatches)],
  },
})
