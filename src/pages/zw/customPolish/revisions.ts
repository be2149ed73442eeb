import type { GenerationStatus, PolishRecord, PolishTask } from '@/api/essays/customPolish'

export const statusTexts: Partial<Record<GenerationStatus, string>> = {
  Waiting: '排队中',
  Running: '生成中',
  Success: '已生成',
  Failed: '生成失败',
}

export const isRunning = ({ status }: Partial<PolishTask>) =>
  status === 'Waiting' || status === 'Running'

/** The service may write a line break as a backslash and an n. */
export const plainContent = ({ content }: PolishRecord) => (content ?? '').replaceAll('\\n', '\n')

const longestTitle = 14

/** A revision as it is read. Chinese essays begin with a title, unless their first line is long. */
export function layOut(record: PolishRecord, language?: string) {
  const paragraphs = plainContent(record)
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
  const hasTitle =
    language !== 'English' && paragraphs.length > 1 && paragraphs[0].length <= longestTitle
  return hasTitle ? { title: paragraphs[0], paragraphs: paragraphs.slice(1) } : { paragraphs }
}

/** About as the service counts: a Chinese essay in characters, with a whole number as one. */
export function countEditedWords(text: string, language?: string): number {
  if (language === 'English') return text.split(/\s+/).filter(Boolean).length
  return [...text.replace(/\s/g, '').replace(/\d+/g, '0')].length
}

/** Revisions that aren't the official version yet. */
export const adoptable = (records: PolishRecord[]) =>
  records.filter(({ generationStatus, isCurrent }) => generationStatus === 'Success' && !isCurrent)

export const canAdoptAll = (records: PolishRecord[]) =>
  records.every(({ generationStatus }) => generationStatus === 'Success') &&
  adoptable(records).length > 0

export type RevisionMode = 'content' | 'diff' | 'baseDiff'

/** The ways to look at a revision. An upgraded essay has too little left of the pupil's text. */
export const revisionModes = ({ polishType }: PolishRecord) => [
  { value: 'content', label: '修改后全文' },
  ...(polishType === 'Model' ? [] : [{ value: 'diff', label: '与学生原文对比' }]),
  { value: 'baseDiff', label: '修改前后对比' },
]

/** What a revision has changed, and what to say when there is nothing to show. */
export function comparison({ polishType, resultPayload }: PolishRecord, mode: RevisionMode) {
  if (mode === 'baseDiff') {
    const none = '本次修改前后没有差异。'
    return { before: '修改前', changes: resultPayload?.baseDiffList, none }
  }
  const isModel = polishType === 'Model'
  const none = isModel ? '习作升格不提供与原文的逐字对比。' : '修改后与学生原文没有差异。'
  return { before: '学生原文', changes: resultPayload?.diffList, none }
}
