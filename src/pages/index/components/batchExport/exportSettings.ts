import type { ReportFormat } from '@/api/exports/batchExports'

/** Essays or word exercises. */
export type ExportTab = 'zw' | 'zc'

export interface ExportSettings {
  tab: ExportTab
  /** Word exercises are exported as PDF only. */
  format: ReportFormat
}
