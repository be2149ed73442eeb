import type { State } from '@service/core/state'
import { exerciseReport } from '@service/school/works/exercises'
import { markedPages } from './markedPages'
import type { WordWork } from './records'
import { scoreOf } from './verdicts'

/** The pupils with their scores, and then each pupil's pages with their marks. */
export const wordReport = (state: State, title: string, sheets: WordWork[]) =>
  exerciseReport(
    state,
    title,
    sheets.map((sheet) => ({ ...sheet, userImgAnswerList: markedPages(state, sheet) })),
    (sheet) => scoreOf(sheet) ?? undefined,
  )
