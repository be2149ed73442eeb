import type { PolishKind } from '@service/areas/essays/polishKinds'
import type { StoredEssay } from '@service/areas/essays/records'
import { toFullEssay, type ReplyContext } from '@service/areas/essays/replies'
import { cutIntoSheets, paper } from '@service/school/paper/sheets'
import { reportPerPupil } from '@service/school/works/workExports'
import { essayReport } from './report'

export const essayReports = (call: ReplyContext, title: string, works: StoredEssay[]) =>
  essayReport(
    call.state,
    works.map((essay) => toFullEssay(call, essay)),
    title,
  )

/** So many rows of squares fit on a printed page. */
const printedRows = 28

/** One polished version of each essay, written on squared paper. */
export const polishedSheets = (title: string, works: StoredEssay[], { field }: PolishKind) =>
  reportPerPupil(title, works, ({ answer, correctResult }) =>
    Promise.all(
      cutIntoSheets(correctResult![field] ?? '', answer.zwType, printedRows).map(async (sheet) => ({
        picture: await paper.drawEssay(sheet),
      })),
    ),
  )
