import { gradeOneByOne } from '@service/school/works/grading'
import type { Intake } from '@service/school/works/intake'
import { forHomework } from '@service/school/works/works'
import { smartGrader, smartWorks } from './records'

export const smartIntake: Intake = {
  works: smartWorks,
  begin(call, homework, handIns) {
    const added = handIns.map(({ pupil, pages }) =>
      smartWorks(call.state).add({
        ...forHomework(call.clock, homework, pupil),
        status: 'Uploaded',
        subject: 'Chinese',
        scoreSetting: 'HUNDRED_SCORE',
        userImgAnswerList: pages,
      }),
    )
    gradeOneByOne(call, added, smartGrader)
  },
}
