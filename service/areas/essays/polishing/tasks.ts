/*
 * Keeps the rewriting tasks of an essay and plays a service that takes time and sometimes fails.
 * `startTask` stores a task with one revision per requested type and hands these to `run`, which
 * plans their progress on the clock. The timers change the same stored objects, so later reads of
 * the essay see the new state. The text is made by `write` only when a revision's time is up.
 */
import type { PolishRequest, RePolishType } from '@/api/essays/customPolish'
import { polishKinds } from '@service/areas/essays/polishKinds'
import type { StoredEssay } from '@service/areas/essays/records'
import { versionOf } from '@service/areas/essays/writing'
import type { Service } from '@service/core/service'
import type { Revision, StoredTask } from './records'
import { revise } from './revise'

const timeToStart = 1000
const timePerRevision = 2000
/** Every fifth revision fails at first, like a request to an overloaded service. */
const failsEvery = 5

export const kindOf = (type: RePolishType) => polishKinds.find((kind) => kind.type === type)!

export const officialText = ({ correctResult }: StoredEssay, type: RePolishType) =>
  correctResult![kindOf(type).field] ?? ''

export const allRevisions = ({ polishing }: StoredEssay) =>
  polishing!.tasks.flatMap(({ revisions }) => revisions)

/** Starts a task. A repeated `requestKey` returns the existing one. */
export function startTask(
  service: Service,
  essay: StoredEssay,
  request: PolishRequest,
): StoredTask {
  const { requestKey, polishTypes: types, require, parentIds = {} } = request
  const { tasks } = essay.polishing!
  const known = tasks.find((task) => task.requestKey === requestKey)
  if (known) return known

  const newId = () => service.state.newId()
  const revisions = types.map((type): Revision => {
    // With a known parent, the new revision continues from the parent's text; otherwise it starts
    // from the official one. `official` keeps that text as it is now, whatever happens to the
    // result later.
    const parent = allRevisions(essay).find(({ id }) => id === parentIds[type])
    const official = officialText(essay, type)
    return {
      id: newId(),
      type,
      status: 'Waiting',
      require,
      previousRequire: parent?.require ?? '',
      base: parent?.content ?? official,
      official,
      content: '',
    }
  })
  const task = { id: newId(), requestKey, types, require, revisions }
  // Must come before `run`, which counts a revision's place among those stored. If it were not
  // there yet, `indexOf` would give -1, and 0 % 5 is 0, so every first attempt would fail.
  tasks.push(task)
  run(service, essay, revisions)
  return task
}

/** Writes the revisions one after the other. */
export function run({ clock }: Service, essay: StoredEssay, revisions: Revision[]) {
  const written = allRevisions(essay)
  revisions.forEach((revision, index) => {
    // Three revisions start after 1000, 3000 and 5000 ms, each as the one before it ends.
    const start = timeToStart + index * timePerRevision
    // Read before the status is overwritten below; otherwise a retry would count as a first
    // attempt and fail again.
    const isRetry = revision.status === 'Failed'
    revision.status = 'Waiting'
    clock.after(start, () => (revision.status = 'Running'))
    clock.after(start + timePerRevision, () => {
      // The essay is being regraded.
      if (!essay.correctResult) return
      // Places count across all tasks of the essay: after a task of three, the second revision of
      // the next task is the fifth and fails.
      const isUnlucky = (written.indexOf(revision) + 1) % failsEvery === 0
      if (isUnlucky && !isRetry) return fail(revision)
      revision.content = write(essay, revision)
      revision.status = 'Success'
    })
  })
}

function fail(revision: Revision) {
  revision.status = 'Failed'
  revision.errorMsg = '当前使用人数较多，请稍后重试'
}

function write({ correctResult, writing }: StoredEssay, { type, require, base }: Revision): string {
  const { polish, basePolish } = correctResult!
  const { opening, ending } = writing!
  const pupil = versionOf(writing!, 'pupil')
  // Each kind gets the version one step closer to the pupil's own, or the pupil's text if that
  // version is empty or switched off.
  const nearer = { Base: pupil, Polish: basePolish || pupil, Model: polish || pupil }
  return revise(base, { type, require, nearer, opening, ending })
}
