/*
 * Turns one question of the class report into what a page can show: its kind and name, sample
 * pictures, average score, a table of options and the pupils who chose one. Option names and
 * pupils' answers go through the same normalizing, so case and outer blanks make no difference
 * between them. Missing data comes out as null, an empty list or a placeholder text.
 */
import type {
  OptionAnalysis,
  QuestionAnalysis,
  QuestionPupil,
} from '@/api/smartGrading/classReport'
import { firstNumber, rounded, toNumber } from '@/components/classReport/figures'

/**
 * The type alone doesn't decide: a question of another or no type counts too once it has an option
 * distribution.
 */
export const isChoiceQuestion = ({ questionType, optionDistribution }: QuestionAnalysis): boolean =>
  ['single_choice', 'multiple_choice', 'choice'].includes(questionType ?? '') ||
  Boolean(optionDistribution?.length)

/** No question of a homework that is marked without scores. */
export const isScoreQuestion = ({ scoreRate }: QuestionAnalysis): boolean =>
  scoreRate !== undefined && scoreRate !== null

const typeNames = new Map([
  ['single_choice', '单选题'],
  ['multiple_choice', '多选题'],
  ['judge', '判断题'],
  ['fill_blank', '填空题'],
  ['subjective', '主观题'],
])

export const typeName = ({ questionType }: QuestionAnalysis) =>
  typeNames.get(questionType ?? '') ?? '题目'

/** The addresses of the question's sample pictures. */
export const samplePictures = ({ questionImages }: QuestionAnalysis): string[] =>
  (Array.isArray(questionImages) ? questionImages : []).flatMap((entry) => {
    // An empty array makes flatMap drop the entry, so blank strings and objects without an address
    // leave no gap.
    if (typeof entry === 'string') return entry || []
    return entry?.url || entry?.imgUrl || entry?.imageUrl || []
  })

export function averageScore({ totalScore, matchedStudentCount }: QuestionAnalysis): string {
  const pupils = toNumber(matchedStudentCount)
  // No pupils would give Infinity or NaN here; the check below shows -- instead. 30 points over 10
  // pupils give 3.
  const average = toNumber(totalScore ?? undefined) / pupils
  return pupils > 0 && Number.isFinite(average) ? String(rounded(average)) : '--'
}

export interface OptionRow {
  option: string
  selectedCount: number | null
  selectedRate: number | null
  /** Null when nothing is known of either rate. */
  rates: { correct: number | null; incorrect: number | null } | null
}

/** A, B, C and D are always listed, then the others in the service's order. */
export function optionRows({ optionDistribution }: QuestionAnalysis): OptionRow[] {
  // A Map keeps a key's first position when its value is replaced, so A to D stay in front even if
  // the service sends them late. One that isn't sent keeps the empty entry and gets null figures.
  const sent = new Map<string, OptionAnalysis>([...'ABCD'].map((option) => [option, {}]))
  for (const entry of optionDistribution ?? []) {
    const option = normalized(entry.option)
    // Entries without a name are skipped, and of two with the same name the later one wins.
    if (option) sent.set(option, entry)
  }
  return [...sent].map(([option, entry]) => {
    const correct = firstNumber(entry.correctRate, entry.rightRate)
    // The rest is used when no incorrect rate was sent: 0.7 correct leaves 0.3. A correct rate
    // above 1 gives 0, not a negative share.
    const rest = correct === null ? null : Math.max(0, 1 - correct)
    const incorrect = firstNumber(entry.incorrectRate, entry.wrongRate, entry.errorRate, rest)
    return {
      option,
      selectedCount: firstNumber(entry.selectedStudentCount, entry.selectedCount),
      selectedRate: firstNumber(entry.selectedRate),
      rates: correct === null && incorrect === null ? null : { correct, incorrect },
    }
  })
}

/** An answer AB counts for A and for B, and so does "A, B". */
export function pupilsWhoChose(question: QuestionAnalysis, option: string): QuestionPupil[] {
  const { studentResults } = question
  if (!Array.isArray(studentResults)) return []
  // The option is compared as it stands, so it must be in upper case and trimmed, as optionRows
  // returns it.
  return studentResults.filter(({ studentAnswer }) => {
    const answer = normalized(studentAnswer)
    // The whole answer is tried first, which is how an option name of several characters can
    // match. Otherwise separators are removed and single characters compared: "a, b" becomes AB
    // and matches A and B.
    return answer === option || [...answer.replace(/[,，\s、;；/|]/g, '')].includes(option)
  })
}

/**
 * Null and undefined become an empty text instead of the words "NULL" and "UNDEFINED".
 */
const normalized = (text: unknown) =>
  String(text ?? '')
    .trim()
    .toUpperCase()
