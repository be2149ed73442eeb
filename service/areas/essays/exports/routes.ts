/*
 * Answers download requests for one graded essay with a Word or PDF file. Each handler finds the
 * essay, has toGraded refuse one without a result, builds a report and passes it to a document
 * writer. The full report follows the settings of the essay's owner, while the polished versions
 * don't use them. Three groups of routes are open; the one that can add a translation needs a
 * signed-in teacher.
 */
import type { EssayRecord } from '@/api/essays/essays'
import { findPolishKind, polishKinds, translatedCodes } from '@service/areas/essays/polishKinds'
import { essays, readEssay, type StoredEssay } from '@service/areas/essays/records'
import { toFullEssay } from '@service/areas/essays/replies'
import { pdfDocument, wordDocument, type Report } from '@service/core/documents'
import { contentType } from '@service/core/http/contentTypes'
import type { WithParams } from '@service/core/http/declaredCalls'
import { Refusal } from '@service/core/http/refusal'
import { downloadReply } from '@service/core/http/reply'
import type { Call } from '@service/core/http/router'
import { openRoute, route } from '@service/school/route'
import { essayExportPreferences } from './preferences'
import { essayReport, polishReport } from './report'

const path = '/user/record/export'

/**
 * Downloads of one essay. They need no session, because a phone's own downloader sends none; the
 * essay's random id protects them.
 */
export const essayExportRoutes = [
  openRoute('GET', `${path}/word/v2/:id`, async (call) => {
    const essay = findGraded(call)
    return wordReply(await ownReport(call, essay), essay.name)
  }),

  openRoute('GET', `${path}/zw/pdf/:id`, async (call) => {
    const essay = findGraded(call)
    const report = await ownReport(call, essay)
    return downloadReply(await pdfDocument(report), contentType('.pdf'), `${essay.name}.pdf`)
  }),

  ...polishKinds.map((kind) =>
    openRoute('GET', `${path}/${kind.field}/:id`, async (call) => {
      // Each kind of version has its own address, named by its field: modelPolish is served under
      // /user/record/export/modelPolish/:id.
      const essay = findGraded(call)
      return wordReply(await polishReport(essay, kind), essay.name)
    }),
  ),

  route('POST', `${path}/polish/v2/:id`, async (call) => {
    const kind = findPolishKind(translatedCodes, call.body.type)
    const essay = toGraded(call, readEssay(call, call.params.id))
    // Only a literal true adds the translation; a text such as 'true' prints the plain version.
    const report = await polishReport(essay, kind, call.body.exportTranslation === true)
    return wordReply(report, essay.name)
  }),
]

/** As its teacher prefers it, whoever downloads it. */
const ownReport = ({ state }: Call, essay: EssayRecord) =>
  essayReport(state, [essay], essayExportPreferences.of(state, essay.userId))

/**
 * Looks the essay up by id alone, since an open route has no teacher to compare it with.
 */
const findGraded = (call: Call & WithParams<'id'>) =>
  toGraded(call, essays(call.state).get(call.params.id))

function toGraded(call: Call, essay?: StoredEssay): EssayRecord {
  // A missing essay and an ungraded one get the same refusal. The report code depends on this
  // check, because it reads the result without testing it.
  if (!essay?.correctResult) throw new Refusal(1002, '作文不存在或还没有批改完成')
  return toFullEssay(call, essay)
}

const wordReply = async (report: Report, name: string) =>
  downloadReply(await wordDocument(report), contentType('.docx'), `${name}.docx`)
