import type { JobContext } from '@service/core/service'
import type { State } from '@service/core/state'
import { pushToTeacher } from '@service/school/sessions'
import type { Work } from './works'

/** What differs between kinds of work. */
export interface Grader<Item extends Work> {
  /** The name of the works in push messages: 作文. */
  name: string
  grade(work: Item, position: number): void
  fail?(work: Item): void
  resultPage(work: Item, state: State): string
}

/** Every seventh work of a run fails, like a photo that cannot be read. */
const failsEvery = 7

/**
 * Grades the works one after the other, then sends the teacher a push message. A work that is
 * deleted or regraded meanwhile is skipped.
 */
export function gradeOneByOne<Item extends Work>(
  context: JobContext,
  works: Item[],
  grader: Grader<Item>,
  timePerWork = 1500,
) {
  const run = {}
  for (const work of works) {
    work.gradingRun = run
    work.status = 'Uploaded'
    delete work.correctResult
  }

  const isInRun = (work: Item) => work.gradingRun === run
  const gradeFrom = (index: number) => {
    if (index === works.length) return announce(context, works.filter(isInRun), grader)
    context.clock.after(timePerWork, () => {
      const work = works[index]
      if (isInRun(work)) {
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
  context: JobContext,
  works: Item[],
  { name, resultPage }: Grader<Item>,
) {
  if (!works.length) return
  const failed = works.filter(({ status }) => status === 'CorrectFailed').length
  const graded = works.find(({ status }) => status === 'Corrected')
  pushToTeacher(context, works[0].userId, {
    title: `${name}批改完成`,
    content: `您提交的${works.length}篇${name}已批改完成${failed ? `，其中${failed}篇批改失败` : ''}`,
    payload: graded && resultPage(graded, context.state),
  })
}
