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

  const pictures = {
    questions,
    marked: pages.map(({ imgUrl }, page) =>
      pageFrom(
        state,
        drawPage(state, imgUrl, (photo) => sheetDrawing.markPage(photo, onPage(page))),
      ),
    ),
    answers: cutQuestions(state, pages, questions.length),
  }
  drawn.set(work, pictures)
  return pictures
}

/** The address of a picture of each question, cut from the pages when it is first read. */
export function cutQuestions(state: State, pages: AnswerImage[], count: number): string[] {
  const perPage = Math.ceil(count / pages.length)
  return Array.from({ length: count }, (_, index) => {
    const page = Math.floor(index / perPage)
    const onPage = Math.min(perPage, count - page * perPage)
    return drawPage(state, pages[page].imgUrl, (photo) =>
      sheetDrawing.cutQuestion(photo, index % perPage, onPage),
    )
  })
}

const drawPage = (state: State, imgUrl: string, draw: (photo: Buffer) => Promise<Buffer>) =>
  addLazyPicture(state, 'jpg', async () => {
    const { bytes } = (await readStored(state, imgUrl))!
    // The phone may support a format that the drawing library can't decode.
    return draw(bytes).catch(() => bytes)
  })
