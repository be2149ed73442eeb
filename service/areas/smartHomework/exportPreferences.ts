import type { HomeworkExportConfig } from '@/api/preferences/exportConfigs'
import { definePreferences } from '@service/school/preferences'

/** How a teacher wants the reports of homework that was graded by AI. */
export const homeworkExportPreferences = definePreferences<HomeworkExportConfig>({
  exportSortType: 1,
  exportNameStyle: 0,
  exportFileStyle: 1,
  polishCompareStyle: 0,
  reportTitle: true,
  score: true,
  scoreStyle: 1,
  exportItemList: [
    { field: 'answerImg', name: '批改原图', enable: true },
    { field: 'comment', name: '评语', enable: true },
    { field: 'correction', name: '错题订正', enable: true },
  ],
  commentContent: true,
  commentWeaknesses: true,
  commentSuggestion: true,
})
