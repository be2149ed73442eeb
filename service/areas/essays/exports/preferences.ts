/*
 * Declares the export settings of essay reports and turns a list of export items into a lookup by
 * field. The order of exportItemList matters: the report writer goes through it from first to
 * last, so it is also the order of the sections.
 */
import type { EssayExportConfig, ExportItem } from '@/api/preferences/exportConfigs'
import { definePreferences } from '@service/school/preferences'

/**
 * Keys become fields, texts become names, and each item starts enabled: { tip: '提示' } gives [{
 * field: 'tip', name: '提示', enable: true }]. The written order of the keys is kept.
 */
const included = (names: Record<string, string>): ExportItem[] =>
  Object.entries(names).map(([field, name]) => ({ field, name, enable: true }))

/** How a teacher wants the reports of her essays. */
export const essayExportPreferences = definePreferences<EssayExportConfig>({
  exportSortType: 1,
  exportPdfStyle: 1,
  exportNameStyle: 0,
  polishCompareStyle: 0,
  answerImgStyle: 0,
  scoreStyle: 2,
  studentInfoStyle: 0,
  exportFileStyle: 1,
  reportTitle: true,
  score: true,
  exportItemList: included({
    overallComment: '老师总评',
    detectList: '写作检测',
    comment: '详细点评',
    polish: '润色提升',
    basePolish: '基础矫正',
    modelPolish: '习作升格',
    practice: '巩固练习',
    writingIdea: '写作思路',
    answerImg: '作文原稿与旁批',
  }),
  detailCommentItemList: included({
    highlight: '文章亮点',
    analysis: '分析',
    correctError: '纠正',
    rewriteTitle: '改写标题',
    rewriteOpening: '改写开头',
    rewriteEnding: '改写结尾',
    advice: '建议',
    question: '提问',
  }),
  practiceItemList: included({ question: '题目', tip: '提示', answer: '示例答案' }),
})

/** The fields that are exported; none of a missing list. */
export const includedFields = (list?: ExportItem[] | null): Record<string, boolean | undefined> =>
  Object.fromEntries(list?.map(({ field, enable }) => [field, enable]) ?? [])
