import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { classComments } from './homework'
import { sampleClassComments } from './samples'

export default defineArea({
  homeworkKinds: [classComments],
  samples: { default: [sampleClassComments], thousandWorks: [everyTwoWeeks(sampleClassComments)] },
})
