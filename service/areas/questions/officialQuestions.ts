import { readFileSync } from 'node:fs'
import type { EssayQuestion, TextbookUnit } from '@/api/questions/questions'
import { dictionaries, styleDictionary } from '@service/school/dictionaries'

/** An official question with its place in the textbooks. */
export type OfficialQuestion = EssayQuestion & TextbookUnit

const firstId = 1_800_000_000_000_000_001n

let questions: OfficialQuestion[] | undefined

/** The textbooks' essay questions, in the order of the textbooks. */
export const officialQuestions = () => (questions ??= readQuestions())

/**
 * official.txt has a heading for each textbook, "# grade | semester | language | full score", and a
 * line for each of its questions: "unit | name | style | number of words | writing task".
 */
function readQuestions(): OfficialQuestion[] {
  const text = readFileSync(new URL('./official.txt', import.meta.url), 'utf8')
  return text
    .split(/^# /m)
    .slice(1)
    .flatMap((book) => {
      const [heading, ...lines] = book.trim().split('\n').map(readFields)
      return lines.map((line) => readQuestion(heading, line))
    })
    .map((question, index) => ({ ...question, id: String(firstId + BigInt(index)) }))
}

const readFields = (line: string) => line.split('|').map((field) => field.trim())

function readQuestion(
  [gradeStr, semester, language, score]: string[],
  [unit, name, styleStr, words, writingRequest]: string[],
): OfficialQuestion {
  const [wordNum, wordNumMax] = words.split('-').map(Number)
  const subject = language === '英语' ? 'English' : 'Chinese'
  return {
    id: '',
    name,
    subject,
    isOfficial: true,
    // All grades of senior high school share the same textbooks.
    grade: gradeStr === '高中' ? 'SENIOR' : valueOf('GradeEnum', gradeStr),
    gradeStr,
    semester,
    unit,
    style: valueOf(styleDictionary[subject], styleStr),
    styleStr,
    writingRequest,
    wordNum,
    wordNumMax,
    score: parseInt(score),
  }
}

const valueOf = (dictionary: string, label: string) =>
  dictionaries[dictionary].find((option) => option.label === label)!.value
