import type { GenerationStatus, PolishRecord, PolishTask } from '@/api/essays/customPolish'

export const statusTexts: Partial<Record<GenerationStatus, string>> = {
  Waiting: '排队中',
  Running: '生成中',
  Success: '已生成',
  Failed: '生成失败',
}

export const isRunning = ({ status }: Partial<PolishTask>) =>
  status === 'Waiting' || status === 'Running'

/** The service may send a line break as a literal "\n". */
export const plainContent = ({ content }: PolishRecord) => (content ?? '').replaceAll('\\n', '\n')

const maxTitleLength = 14

/** Splits a revision into title and paragraphs. A Chinese essay's short first line is its title. */
export function layOut(record: PolishRecord, language?: string) {
  const paragraphs = plainContent(record)
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
  const hasTitle =
    language !== 'English' && paragraphs.length > 1 && paragraphs[0].length <= maxTitleLength
  return hasTitle ? { title: paragraphs[0], paragraphs: paragraphs.slice(1) } : { paragraphs }
}

/**
 * Counts as the service does. Chinese is counted in characters, with a number as one; in English a
 * line break does not end a word.
 */
export function countEditedWords(text: string, language?: string): number {
  if (language === 'English') {
    const words = text.replace(/[\r\n]/g, '').split(' ')
    return words.filter((word) => word.trim()).length
  }
  return [...text.replace(/\s/g, '').replace(/\d+/g, '0')].length
}

/** Generated revisions that aren't adopted yet. */
export const adoptable = (records: PolishRecord[]) =>
  records.filter(({ generationStatus, isCurrent }) => generationStatus === 'Success' && !isCurrent)

export const canAdoptAll = (records: PolishRecord[]) =>
  records.every(({ generationStatus }) => generationStatus === 'Success') &&
  adoptable(records).length > 0

export type RevisionMode = 'content' | 'diff' | 'baseDiff'

/**
 * The view modes of a revision. An upgraded essay differs too much for a diff with the original.
 */
export const revisionModes = ({ polishType }: PolishRecord) => [
  { value: 'content', label: '修改后全文' },
  ...(polishType === 'Model' ? [] : [{ value: 'diff', label: '与学生原文对比' }]),
  { value: 'baseDiff', label: '修改前后对比' },
]

/** The diff for a view mode, with the text to show when it is empty. */
export function comparison({ polishType, resultPayload }: PolishRecord, mode: RevisionMode) {
  if (mode === 'baseDiff') {
    const none = '本次修改前后没有差异。'
    return { before: '修改前', changes: resultPayload?.baseDiffList, none }
  }
  const isModel = polishType === 'Model'
  const none = isModel ? '习作升格不提供与原文的逐字对比。' : '修改后与学生原文没有差异。'
  return { before: '学生原文', changes: resultPayload?.diffList, none }
}
