/*
 * Exports one essay as Word or PDF and hands back what the download helper returns. A polished
 * version is fetched by its file address or, when translated, with a POST request. The two reports
 * take a common path through a zip address, where `hideLoading` is passed along to end the
 * indicator shown at the start.
 */
import type { GradedEssay } from '@/api/essays/essays'
import {
  pdfReportUrl,
  polishFileUrl,
  translatedPolishRequest,
  wordReportUrl,
} from '@/api/exports/essayFiles'
import { hideLoading, showLoading } from '@/platform/dialogs'
import { downloadAndOpen, downloadWordByPost } from '@/utils/exports/downloadUtils'
import { downloadAndShare } from '@/utils/exports/shareFile'
import { polishFileName, reportFileName } from '@/pages/zw/rules/exportNames'
import type { PolishKind } from '@/pages/zw/rules/polishVersions'

/* Exports of one essay. The download functions hide the loading indicator and show any failure. */

const notice = '正在生成中……'

export function exportPolishWord(essay: GradedEssay, kind: PolishKind, isTranslated: boolean) {
  const name = polishFileName(essay, kind)
  if (!isTranslated) {
    return downloadAndOpen(polishFileUrl(essay.id, kind.field), name, notice)
  }
  // `downloadWordByPost` is given no notice, unlike `downloadAndOpen` above, so the indicator has
  // to be shown here before the request.
  showLoading(notice)
  const { url, body } = translatedPolishRequest(essay.id, kind.translatedType)
  return downloadWordByPost(url, body, name)
}

export const exportPdf = (essay: GradedEssay) =>
  shareReport(reportFileName(essay, 'pdf'), pdfReportUrl(essay.id))

export const exportWord = (essay: GradedEssay) =>
  shareReport(reportFileName(essay, 'docx'), wordReportUrl(essay.id))

function shareReport(name: string, zipUrl: string) {
  showLoading(notice)
  return downloadAndShare({ name, zipUrl }, { onComplete: hideLoading })
}
