import type { AnswerImage } from '@/api/essays/essays'
import type { EssayLanguage } from '@/api/questions/questions'
import type { Report } from '@service/core/documents'
import type { State } from '@service/core/state'
import { readStored } from '@service/core/storage'
import { reportPerPupil } from './workExports'
import type { Work } from './works'

/** What word exercises and AI-graded pages are about: the details of their batches. */
export interface Exercise {
  /** "SmartHomework", or the type of word exercise. */
  correctType: string
  correctTypeStr: string
  questionName: string
  subject: EssayLanguage
}

export interface ExerciseWork extends Work {
  userImgAnswerList: AnswerImage[]
}

/** A table of the pupils, with their scores if there are any, and then each pupil's pages. */
export async function exerciseReport<Item extends ExerciseWork>(
  state: State,
  title: string,
  works: Item[],
  scoreOf?: (work: Item) => number | string | undefined,
): Promise<Report> {
  const scores = works.map((work) => scoreOf?.(work))
  const isScored = scores.some((score) => score !== undefined)
  const rows = works.map(({ name, createTime }, index) => [
    name,
    createTime.slice(0, 16),
    ...(isScored ? [scores[index]] : []),
  ])
  const head = isScored ? ['姓名', '提交时间', '得分'] : ['姓名', '提交时间']
  const report = await reportPerPupil(title, works, async ({ userImgAnswerList }) => {
    const pages = userImgAnswerList.map(({ imgUrl }) => readStored(state, imgUrl))
    return (await Promise.all(pages)).flatMap((page) => (page ? [{ picture: page.bytes }] : []))
  })
  return { ...report, parts: [{ table: [head, ...rows] }, ...report.parts] }
}
