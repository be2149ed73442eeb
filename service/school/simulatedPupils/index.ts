import type { Context } from '@service/core/service'
import type { Pupil } from '@service/school/classes'

/* Pupils answer in a mini program, which doesn't run here: these stand in for them. */

export { answerTo, type PupilAnswer } from './answers'
export { sampleFile, type FileType, type PupilFile } from './files'

/** Milliseconds from one hand-in to the next: short enough to watch them come in. */
const defaultPause = 20_000

/** Every fourth pupil never hands in, so that somebody is left to remind. */
const forgets = (position: number) => position % 4 === 3

/**
 * Has the pupils hand in one after another from now on. `handIn` returns "wait" while the task isn't
 * open yet, and "stop" once it is over or deleted.
 */
export function letPupilsHandIn(
  { clock }: Pick<Context, 'clock'>,
  pupils: Pupil[],
  handIn: (pupil: Pupil, position: number) => void | 'wait' | 'stop',
  pause = defaultPause,
) {
  const next = (position: number) => {
    if (position === pupils.length) return
    if (forgets(position)) return next(position + 1)
    clock.after(pause, () => {
      const answer = handIn(pupils[position], position)
      if (answer !== 'stop') next(answer === 'wait' ? position : position + 1)
    })
  }
  next(0)
}
