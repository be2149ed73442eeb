import { pushToTeacher } from '@service/school/teachers'
import type { Service } from '@service/server'
import type { Work } from './works'

/** What differs between kinds of work. */
export interface Grader<Item extends Work> {
  /** What teachers call them: 作文. */
  name: string
  grade(work: Item, position: number): void
  fail?(work: Item): void
  resultPage(work: Item): string
}

/** Without `push` the end of the grading is not announced. */
export type Grading = Pick<Service, 'state' | 'clock'> & Partial<Pick<Service, 'push'>>

/** Of a longer list a few fail, as they do with pages that can't be read. */
const failsEvery = 7

/** The run that grades a work; one that was started later takes the work over. */
const currentRun = new WeakMap<Work, object>()

export const stopGrading = (work: Work) => currentRun.delete(work)

/** Grades the works one after the other and tells the teacher's phone when all are done. */
export function gradeInTurn<Item extends Work>(
  service: Grading,
  works: Item[],
  grader: Grader<Item>,
  timePerWork = 1500,
) {
  const run = {}
  for (const work of works) {
    currentRun.set(work, run)
    work.status = 'Uploaded'
    delete work.correctResult
  }

  const isMine = (work: Item) => currentRun.get(work) === run
  const gradeFrom = (index: number) => {
    if (index === works.length) return announce(service, works.filter(isMine), grader)
    service.clock.after(timePerWork, () => {
      const work = works[index]
      if (isMine(work)) {
        const isReadable = (index + 1) % failsEvery > 0
        work.status = isReadable ? 'Corrected' : 'CorrectFailed'
        if (isReadable) grader.grade(work, index)
        else grader.fail?.(work)
      }
      gradeFrom(index + 1)
    })
  }
  gradeFrom(0)
}

function announce<Item extends Work>(
  { state, push }: Grading,
  works: Item[],
  { name, resultPage }: Grader<Item>,
) {
  if (!push || !works.length) return
  const failed = works.filter(({ status }) => status === 'CorrectFailed').length
  const graded = works.find(({ status }) => status === 'Corrected')
  pushToTeacher({ state, push }, works[0].userId, {
    title: `${name}批改完成`,
    content: `您提交的${works.length}篇${name}已批改完成${failed ? `，其中${failed}篇批改失败` : ''}`,
    payload: graded && resultPage(graded),
  })
}
