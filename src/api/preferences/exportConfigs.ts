import { apiClient } from '@/api/apiClient'
import { isRecord, withDefaults } from './replies'

/** A part of the exported report. */
export interface ExportItem {
  field: string
  /** The text that the form shows. */
  name: string
  /** Whether it is exported. */
  enable: boolean
}

/** What the export preferences of essays and of homework have in common. */
export interface ExportConfig {
  /** 0: as uploaded, 1: by pupil number, 2: by name. */
  exportSortType?: number
  /** A file is named after the pupil and the title (0); the number (1) or the class (2) may come first. */
  exportNameStyle?: number
  /** 0: an archive with one file for each work, 1: all in one file. */
  exportFileStyle?: number
  reportTitle?: boolean
  score?: boolean
  /** 0: the rating level, 1: the score, 2: both. */
  scoreStyle?: number
  /** How polished versions stand beside the pupil's text. 0: one after the other, 1: in columns. */
  polishCompareStyle?: number
  /** In the order of the report. */
  exportItemList: ExportItem[]
  /** The parts of the detailed comment. */
  detailCommentItemList?: ExportItem[] | null
  /** The parts of the exercises. */
  practiceItemList?: ExportItem[] | null
}

/** How batches of graded essays are exported. */
export interface EssayExportConfig extends ExportConfig {
  /** Landscape in three columns (0) or two (3), portrait in one (1) or two (2). */
  exportPdfStyle?: number
  /** Margin notes stand on the pupil's pages (0), or beside the typed text (1). */
  answerImgStyle?: number
  /** The pupil's name stands in the text (0), or in the page header (1). */
  studentInfoStyle?: number
}

/** How batches of graded homework are exported. */
export interface HomeworkExportConfig extends ExportConfig {
  /* The parts of the comment. */
  commentContent?: boolean
  commentWeaknesses?: boolean
  commentSuggestion?: boolean
}

/** As the service sends it: lists may be missing. */
type ExportConfigReply<Config extends ExportConfig> =
  | {
      [Key in keyof Config]?: Config[Key] | null
    }
  | null

declare module '@/api/calls' {
  interface Calls {
    'GET /user/config/export/v3': { reply: ExportConfigReply<EssayExportConfig> }
    'POST /user/config/export/v3': { again: 'same'; body: EssayExportConfig }
    'GET /user/config/export/smartGrading': { reply: ExportConfigReply<HomeworkExportConfig> }
    'POST /user/config/export/smartGrading': { again: 'same'; body: HomeworkExportConfig }
  }
}

const essayDefaults: EssayExportConfig = {
  exportSortType: 1,
  exportPdfStyle: 0,
  exportNameStyle: 0,
  polishCompareStyle: 0,
  scoreStyle: 0,
  studentInfoStyle: 0,
  exportFileStyle: 0,
  reportTitle: true,
  score: true,
  exportItemList: [],
  detailCommentItemList: [],
  practiceItemList: [],
}

export async function getEssayExportConfig(): Promise<EssayExportConfig> {
  const reply = await apiClient.get('/user/config/export/v3')
  if (!isRecord(reply)) return { ...essayDefaults }
  return {
    ...(reply as EssayExportConfig),
    studentInfoStyle: reply.studentInfoStyle ?? 0,
    exportItemList: reply.exportItemList ?? [],
  }
}

export const saveEssayExportConfig = (config: EssayExportConfig) =>
  apiClient.post('/user/config/export/v3', config)

const homeworkDefaults: HomeworkExportConfig = {
  score: true,
  scoreStyle: 0,
  exportFileStyle: 0,
  exportSortType: 1,
  polishCompareStyle: 0,
  reportTitle: true,
  exportNameStyle: 0,
  exportItemList: [],
  commentContent: false,
  commentWeaknesses: false,
  commentSuggestion: false,
}

/** A field that the reply lacks keeps its `previous` value. */
export async function getHomeworkExportConfig(
  previous: HomeworkExportConfig = homeworkDefaults,
): Promise<HomeworkExportConfig> {
  const reply = await apiClient.get('/user/config/export/smartGrading')
  const sent = isRecord(reply) ? reply : {}
  return {
    ...withDefaults(previous, sent),
    exportItemList: sent.exportItemList ?? [],
    detailCommentItemList: sent.detailCommentItemList ?? [],
    practiceItemList: sent.practiceItemList ?? [],
  }
}

export const saveHomeworkExportConfig = (config: HomeworkExportConfig) =>
  apiClient.post('/user/config/export/smartGrading', config)
