import type {
  AnswerCardBlock,
  Answers,
  AnswerSheetExam,
  RecognizeConfig,
} from '@/api/answerCards/answerSheets'

/** The exam whose sheets are scanned. */
export interface SheetExam {
  id: string
  title: string
  classIds: string[]
  questionCount: number
  totalScore: number
  answers: Answers
  templateImageUrl: string
  config: { title: string; studentIdLength: number; blocks: SheetBlock[] }
}

/** Questions of one type, with the same fields whatever the service has called them. */
export interface SheetBlock extends AnswerCardBlock {
  id: string
  type: 'single' | 'multiple' | 'judgment'
  count: number
  options: number
  optionsCount: number
  startNo: number
  startNumber: number
  endNo: number
  endNumber: number
  score_per_question: number
}

export function sheetExamOf(record: AnswerSheetExam): SheetExam {
  const blocks = normalizeBlocks(record.blocks ?? [])
  const questionCount = blocks.reduce((sum, { count }) => sum + count, 0)
  const title = record.title || '未命名'
  return {
    id: String(record.id),
    title,
    classIds: (record.class_ids ?? []).map(String),
    questionCount,
    totalScore: record.total_score || questionCount,
    answers: record.answers ?? {},
    templateImageUrl: record.template_image_url ?? '',
    config: { title, studentIdLength: record.student_id_length || 5, blocks },
  }
}

/** Fills in question numbers, options and points. Normalising the result again changes nothing. */
export function normalizeBlocks(blocks: AnswerCardBlock[]): SheetBlock[] {
  let next = 1
  return blocks.map((block, index) => {
    const count = Number(block.count) || 0
    const startNo =
      above(0, block.startNo, block.start_no, block.startNumber, block.start_number) ?? next
    const endNo =
      above(startNo - 1, block.endNo, block.end_no, block.endNumber, block.end_number) ??
      startNo + count - 1
    next = endNo + 1
    const options = Number(firstOf(block.options, block.optionsCount, block.options_count)) || 4
    const type = block.type || 'single'
    const points = above(0, block.score_per_question, block.scorePerQuestion, block.score)
    return {
      ...block,
      id: block.id || String(index + 1),
      type,
      count,
      options,
      optionsCount: options,
      startNo,
      startNumber: startNo,
      endNo,
      endNumber: endNo,
      score_per_question: points ?? (type === 'judgment' ? 2 : 4),
    }
  })
}

type Value = number | null | undefined

const firstOf = (...values: Value[]) =>
  values.find((value) => value !== undefined && value !== null)

/** The first value there is, if it is a number above the limit. */
function above(limit: number, ...values: Value[]): number | undefined {
  const value = Number(firstOf(...values))
  return Number.isFinite(value) && value > limit ? value : undefined
}

/** What the service needs to know in order to read and score a sheet. */
export const buildRecognizeConfig = (exam: SheetExam): RecognizeConfig => ({
  title: exam.config.title,
  student_id_length: exam.config.studentIdLength,
  blocks: exam.config.blocks,
  answers: exam.answers,
  options_per_question: Math.max(4, ...exam.config.blocks.map(({ options }) => options)),
  total_questions: exam.questionCount,
  template_image_url: exam.templateImageUrl,
})
