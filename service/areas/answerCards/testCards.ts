import type { Answers } from '@/api/answerCards/answerSheets'
import type { Context, Service } from '@service/core/service'
import { addFile } from '@service/core/storage'
import { cards } from '@service/school/answerCards/cards'
import { pupilsOf, type Pupil } from '@service/school/classes'
import type { SheetExam } from './records'
import { questionsOf } from './scoring'

const lettersFor = (type: string | null | undefined, options: number) =>
  type === 'judgment' ? 'TF' : 'ABCDEFGH'.slice(0, options)

/** A picture of the exam's card, or of one page of it, with these answers. */
export const drawSheet = (
  exam: Pick<SheetExam, 'title' | 'blocks'>,
  pupil: Partial<Pupil>,
  answers: Answers = {},
  page = 1,
) => {
  const questions = questionsOf(exam.blocks).map(({ number, block }) => ({
    number,
    letters: lettersFor(block.type, block.options ?? block.optionsCount ?? 4),
  }))
  return cards.drawCard({
    title: exam.title,
    name: pupil.name ?? '',
    studentNo: pupil.studentNo ?? '',
    page,
    questions,
    answers: questions.map(({ number }) => answers[number] ?? ''),
  })
}

/** For questions with one right letter; "A" for all others. */
const wrong: Record<string, string> = { T: 'F', F: 'T', A: 'B' }

/** Mostly right, and never the same for two pupils. */
export function sampleAnswers({ key }: SheetExam, { studentNo }: Pupil): Answers {
  const seed = Number(studentNo) || 1
  return Object.fromEntries(
    Object.entries(key).map(([number, right]) => {
      const luck = (Number(number) * 7 + seed * 3) % 11
      if (luck === 0) return [number, '']
      return [number, luck < 3 ? right.slice(1) || wrong[right] || 'A' : right]
    }),
  )
}

/** A card for each pupil who sits the exam, to be printed or held in front of the camera. */
export const testCards = ({ state }: Context, exam: SheetExam) =>
  exam.classIds
    .flatMap((classId) => pupilsOf(state, classId))
    .map((pupil) => ({
      pupil,
      picture: addFile(
        state,
        { bytes: () => drawSheet(exam, pupil, sampleAnswers(exam, pupil)) },
        'png',
      ),
    }))

export const storeTemplate = ({ state, urlOf }: Service, exam: SheetExam) =>
  urlOf(addFile(state, { bytes: () => drawSheet(exam, {}) }, 'png'))
