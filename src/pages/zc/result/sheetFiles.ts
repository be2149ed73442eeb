/*
 * Opens a sheet's report as a PDF with a readable file name, and shares its result as a card. Both
 * only prepare arguments for common helpers and hand back their results.
 */
import { sheetPdfUrl } from '@/api/words/wordResults'
import { downloadAndOpen } from '@/utils/exports/downloadUtils'
import { joined, nameAndDay } from '@/utils/exports/fileNames'
import { shareMiniProgramCard } from '@/utils/sharing/shareMiniProgramCard'

interface Sheet {
  id: string
  name?: string | null
  createTime: string
}

/**
 * The title affects just the file name; the address is made from the id alone.
 */
export const openSheetPdf = ({ id, name, createTime }: Sheet, title: '批改报告' | '批改结果') =>
  downloadAndOpen(
    sheetPdfUrl(id),
    `${joined(nameAndDay(name, createTime), title)}.pdf`,
    '正在生成中……',
  )

/** Sends a card that opens the sheet's result in the mini program. */
export const shareSheet = (title: string, path: string) =>
  shareMiniProgramCard({ title, path, picture: 'xcx/zc/common/image/share-img.png' })
