/*
 * Builds the options that the export popup lists for a batch or homework. Each option carries its
 * texts, icon and colour, and its `handle` passes the option's own key to the one `run` callback,
 * so the caller decides what an export does. Some texts depend on `isEssays`.
 */
import type { ExportTarget } from '@/api/exports/batchExports'
import type { ExportOption } from '@/components/exports/ExportCenter.vue'
import { contentUrl } from '@/config/contentFiles'

/** The batch or homework whose reports are exported. */
export interface ExportSource {
  target: ExportTarget
  /** False for AI-graded homework. */
  isEssays: boolean
  subject?: string
  /** Whether the teacher chooses among three polished versions. */
  hasPolishTypes: () => Promise<boolean>
}

export type ExportKey = 'word' | 'pdf' | 'polishWord'

const icon = (number: 1 | 4 | 6) => contentUrl(`xcx/homework/svg/custom-export${number}.svg`)

export function exportMenu(
  { isEssays, subject }: Pick<ExportSource, 'isEssays' | 'subject'>,
  run: (key: ExportKey) => unknown,
): Partial<Record<ExportKey, ExportOption>> {
  const menu: Record<ExportKey, ExportOption> = {
    word: {
      name: '批量导出Word',
      description: `导出${isEssays ? '作文' : '作业'}批改报告，包含详细批改内容与建议`,
      icon: icon(6),
      bgColor: '#eff6ff',
      handle: () => run('word'),
    },
    pdf: {
      name: '批量导出PDF',
      description: isEssays
        ? '导出精美的作文批改报告，适合直接打印分发'
        : '导出作业批改报告，适合直接打印分发',
      icon: icon(1),
      bgColor: '#ffe2e2',
      handle: () => run('pdf'),
    },
    polishWord: {
      name: '全文润色 (带格子)',
      description: '润色提升、基础矫正或习作升格，采用作文稿纸样式',
      icon: icon(4),
      bgColor: '#ecfdf5',
      handle: () => run('polishWord'),
    },
  }
  // Only the exact value 'English' excludes `polishWord`, so essays without a subject still get
  // it. Spreading the reports first keeps it last in the menu.
  const { polishWord, ...reports } = menu
  return isEssays && subject !== 'English' ? { ...reports, polishWord } : reports
}
