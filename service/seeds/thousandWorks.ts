import { findByPhone } from '@service/school/teachers'
import type { Clock } from '@service/core/clock'
import type { State } from '@service/state'
import { fillBatches } from './batches'
import { fillClassTasks } from './classTasks'
import { fillDefault, sampleTeacher } from './default'
import { fillEssayHomework } from './essayHomework'
import { fillEssays } from '@service/areas/essays/samples'

const day = 24 * 3600_000

/** More than a thousand works of all kinds: the default ones come again every two weeks. */
export function fillThousandWorks(state: State, clock: Clock) {
  fillDefault(state, clock)
  const teacher = findByPhone(state, sampleTeacher.phone)!
  for (let round = 1; round < 29; round += 1) {
    const earlier: Clock = {
      ...clock,
      now: () => clock.now() - round * 14 * day,
      // Whatever was under way then has long been done.
      after: (_, job) => void job(),
    }
    fillEssays(state, earlier, teacher)
    fillEssayHomework(state, earlier)
    fillClassTasks(state, earlier)
    fillBatches(state, earlier, teacher)
  }
}
