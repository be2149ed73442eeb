import type { Report } from '@service/core/documents'
import type { State } from '@service/core/state'
import { exerciseReport } from '@service/school/works/exercises'
import type { SmartWork } from './records'
import { picturesOf } from './sheetPictures'

export const scoreOf = ({ correctResult }: SmartWork) => correctResult?.scoring_summary?.score

/** The pupils, with their scores if wanted, and then each pupil's pages with their marks. */
export const smartReport = (
  state: State,
  title: string,
  works: SmartWork[],
  isScored = true,
): Promise<Report> =>
  exerciseReport(
    state,
    title,
    works.map((work) => ({ ...work, userImgAnswerList: picturesOf(state, work).marked })),
    isScored ? scoreOf : undefined,
  )
