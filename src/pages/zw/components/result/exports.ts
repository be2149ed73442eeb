import { apiClient } from '@/api/apiClient'
import type { GradedEssay } from '@/api/essays/essays'
import { hideLoading, showLoading } from '@/platform/dialogs'
import { downloadAndOpen, downloadWordByPost } from '@/utils/exports/downloadUtils'
import { downloadAndShare } from '@/utils/exports/shareFile'
import { polishFileName, reportFileName } from '@/pages/zw/rules/exportNames'
import type { PolishKind } from '@/pages/zw/rules/polishVersions'

/*
 * Files that the service makes of one essay. The routines that fetch them take the loading cover
 * away and tell the teacher what fails.
 */

const notice = '正在生成中……'
const exports = `${apiClient.baseUrl}user/record/export`

export function exportPolishWord(essay: GradedEssay, kind: PolishKind, isTranslated: boolean) {
  const name = polishFileName(essay, kind)
  if (!isTranslated) {
    return downloadAndOpen(apiClient.baseUrl + kind.wordPath + essay.id, name, notice)
  }
  showLoading(notice)
  const request = { type: kind.translatedType, exportTranslation: true }
  return downloadWordByPost(`${exports}/polish/v2/${essay.id}`, request, name)
}

export const exportPdf = (essay: GradedEssay) =>
  shareReport(reportFileName(essay, 'pdf'), `${exports}/zw/pdf/${essay.id}`)

export const exportWord = (essay: GradedEssay) =>
  shareReport(reportFileName(essay, 'docx'), `${exports}/word/v2/${essay.id}`)

function shareReport(name: string, zipUrl: string) {
  showLoading(notice)
  return downloadAndShare({ name, zipUrl }, { onComplete: hideLoading })
}
