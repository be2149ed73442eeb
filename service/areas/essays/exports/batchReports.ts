import { loadImage } from '@napi-rs/canvas'
import type { EssayExportConfig } from '@/api/preferences/exportConfigs'
import type { PolishKind } from '@service/areas/essays/polishKinds'
import type { StoredEssay } from '@service/areas/essays/records'
import { toFullEssay, type ReplyContext } from '@service/areas/essays/replies'
import { cutIntoSheets, paper } from '@service/school/paper/sheets'
import { reportPerPupil } from '@service/school/works/workExports'
import { essayReport } from './report'

export const essayReports = (
  call: ReplyContext,
  config: EssayExportConfig,
  title: string,
  works: StoredEssay[],
) =>
  essayReport(
    call.state,
    works.map((essay) => toFullEssay(call, essay)),
    config,
    title,
  )

/** So many rows of squares fit on a printed page. */
const printedRows = 28

/** One polished version of each essay, written on squared paper. */
export const polishedSheets = (title: string, works: StoredEssay[], { field }: PolishKind) =>
  reportPerPupil(title, works, async ({ answer, correctResult }) => {
    const sheets = cutIntoSheets(correctResult![field] ?? '', answer.zwType, printedRows)
    return atOneScale(await Promise.all(sheets.map((sheet) => paper.drawEssay(sheet))))
  })

/** A short last sheet would otherwise get larger squares than the others. */
async function atOneScale(pictures: Buffer[]) {
  const heights = await Promise.all(
    pictures.map(async (picture) => (await loadImage(picture)).height),
  )
  const tallest = Math.max(...heights)
  return pictures.map((picture, index) => ({ picture, height: heights[index] / tallest }))
}
