/*
 * Builds a homework record from the data of a preview, so that the page can show it like a
 * published one.
 */
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import { buildAnswerSource, normalizeAnswerConfig } from '@/components/smartGrading/answerConfig'
import type { TeacherPreviewData } from '@/components/smartGrading/teacherPreview'

/** The record that the service would have of a homework that isn't published yet. */
export function previewedHomework(preview: TeacherPreviewData): SmartGradingHomework {
  // Fills in what the preview's configuration lacks. An answer that was chosen is passed on as it
  // is; otherwise 'merged' gives type 0 and other modes type 1, with the pictures as the source.
  const config = normalizeAnswerConfig(preview.uploadAnswerConfig)
  return {
    id: '',
    classId: '',
    name: preview.title || '作业',
    description: preview.requirement,
    className: preview.className,
    deadline: preview.deadline,
    publishTime: preview.publishTime,
    attachFiles: preview.attachFiles,
    questionVO: config.questionVO ?? {
      type: config.answerMode === 'merged' ? 0 : 1,
      contentJson: { source: buildAnswerSource(config) },
    },
  }
}
