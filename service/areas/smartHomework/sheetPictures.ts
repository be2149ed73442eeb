import type { AnswerImage } from '@/api/essays/essays'
import type { State } from '@service/core/state'
import { readStored } from '@service/core/storage'
import { addLazyPicture, pageFrom } from '@service/school/works/pages'
import { sheetDrawing } from './drawing'
import type { GradedQuestion } from './questions'
import type { SmartWork } from './records'

interface SheetPictures {
  questions: GradedQuestion[]
  /** The pages with their marks. */
  marked: AnswerImage[]
  /** The addresses of what the pupil wrote for each question. */
  answers: string[]
}

const drawn = new WeakMap<SmartWork, SheetPictures>()

/** The pictures of a graded sheet. Their addresses change only when it is graded anew. */
export function picturesOf(state: State, work: SmartWork): SheetPictures {
  const questions = work.questions ?? []
  const known = drawn.get(work)
  if (known?.questions === questions) return known

  const pages = work.userImgAnswerList
  const perPage = Math.ceil(questions.length / pages.length)
  const onPage = (page: number) => questions.slice(page * perPage, (page + 1) * perPage)
  const drawPage = (page: number, draw: (photo: Buffer) => Promise<Buffer>) =>
    addLazyPicture(state, 'jpg', async () => {
      const { bytes } = (await readStored(state, pages[page].imgUrl))!
      // The phone may support a format that the drawing library can't decode.
      return draw(bytes).catch(() => bytes)
    })

  const pictures = {
    questions,
    marked: pages.map((_, page) =>
      pageFrom(
        state,
        drawPage(page, (photo) => sheetDrawing.markPage(photo, onPage(page))),
      ),
    ),
    answers: questions.map((_, index) => {
      const page = Math.floor(index / perPage)
      return drawPage(page, (photo) =>
        sheetDrawing.cutQuestion(photo, index % perPage, onPage(page).length),
      )
    }),
  }
  drawn.set(work, pictures)
  return pictures
}
