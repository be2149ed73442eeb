/*
 * Lets a teacher have the polished versions of a graded essay rewritten, then edit, adopt or take
 * back the results, and keep a list of her own reusable requirements. Requests that change an
 * essay pass `checkEditable`, whereas the two reads use `readEssay` and answer null as long as
 * there is no result. Tasks and revisions hang on the stored essay, and the handlers change them
 * in place. A new task is answered at once with its revisions still waiting; timers on the
 * service's clock fill in the texts later.
 */
import type { PolishPreset, PolishRequest, RePolishType } from '@/api/essays/customPolish'
import { essays, findEssay, readEssay, type StoredEssay } from '@service/areas/essays/records'
import type { WithBody } from '@service/core/http/declaredCalls'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { route, type TeacherCall } from '@service/school/route'
import type { TeacherContext } from '@service/school/teachers'
import { maySeeWork } from '@service/school/works/works'
import { adopt, canRevoke, isCurrent, revoke } from './adoption'
import { polishPresets } from './records'
import { isArchived, isOutdated, toPolishEntry, toPolishTask } from './replies'
import { allRevisions, run, startTask } from './tasks'

const custom = '/user/record/polish/custom'

/** Custom polishing: rewrites the polished versions to a teacher's requirement. */
export const customPolishRoutes = [
  route('POST', `${custom}/entry/:id`, (call) => {
    const essay = readEssay(call, call.params.id)
    return essay.correctResult ? toPolishEntry(essay, call.clock) : null
  }),

  route('POST', `${custom}/latest/:id`, (call) => {
    const essay = readEssay(call, call.params.id)
    // Tasks are appended in the order they start, so the last is the newest. The check of
    // `correctResult` comes first because `polishing` is only relied on for graded essays.
    const task = essay.correctResult && essay.polishing!.tasks.at(-1)
    return task ? toPolishTask(essay, task) : null
  }),

  route('POST', `${custom}/create/:id`, (call) => {
    const essay = checkEditable(call, findEssay(call, call.params.id))
    // `readRequest` runs before `startTask`, so a refused request leaves no task behind.
    return toPolishTask(essay, startTask(call, essay, readRequest(call, essay)))
  }),

  route('POST', `${custom}/updateContent/:recordId`, (call) => {
    const { essay, revision } = findRevision(call, call.params.recordId)
    // Spaces and empty lines around a line break shrink to the break alone, so each line stays one
    // paragraph: "甲 \n\n 乙" becomes "甲\n乙". Text of nothing but white space ends up empty and is
    // refused.
    const content = text(call.body.content)
      .trim()
      .replace(/\s*\n\s*/g, '\n')
    if (!content) throw new Refusal(400, '请填写修改后的内容')
    if (isCurrent(essay, revision)) throw new Refusal(1001, '已采纳的修改稿不能再修改')
    revision.content = content
  }),

  route('POST', `${custom}/adopt/:recordId`, (call) => adoptAll(call, [call.params.recordId])),

  route('POST', `${custom}/adoptRecords`, (call) =>
    adoptAll(call, listOf(call.body.recordIds).map(text)),
  ),

  route('POST', `${custom}/revoke/:id/:type`, (call) => {
    const essay = checkEditable(call, findEssay(call, call.params.id))
    const type = call.params.type as RePolishType
    if (!canRevoke(essay, type)) throw new Refusal(1001, '没有可以撤销的采纳')
    revoke(essay, type)
  }),

  route('POST', `${custom}/retry/:taskId/:type`, (call) => {
    const { taskId, type } = call.params
    // The request names only the task, so its essay is searched among those the teacher may see.
    // If none holds the task, `find` gives undefined, which `checkEditable` refuses.
    const essay = checkEditable(
      call,
      gradedEssays(call).find(({ polishing }) => polishing!.tasks.some(({ id }) => id === taskId)),
    )
    const task = essay.polishing!.tasks.find(({ id }) => id === taskId)!
    // Only failed revisions qualify. `run` sets them to `Waiting` at once, so a second retry sent
    // meanwhile is refused instead of starting a second set of timers.
    const failed = task.revisions.filter((one) => one.type === type && one.status === 'Failed')
    if (!failed.length) throw new Refusal(1001, '这一篇不需要重试')
    run(call, essay, failed)
  }),

  route('POST', `${custom}/preset/list/:id`, (call) => presetsOf(call)),

  route('POST', `${custom}/preset/save/:id`, (call) => {
    // A longer name is cut to 30 characters without a refusal.
    const name = text(call.body.name).trim().slice(0, 30)
    const require = text(call.body.require).trim()
    if (!name || !require) throw new Refusal(400, '请填写常用要求的名称和内容')
    const polishTypes = listOf(call.body.polishTypes) as RePolishType[]
    polishPresets(call.state).add({ teacherId: call.teacher.id, name, require, polishTypes })
  }),

  route('POST', `${custom}/preset/delete/:id/:presetId`, (call) => {
    // The teacher's id must match as well; with the preset id alone, she could delete a
    // colleague's preset.
    polishPresets(call.state).deleteWhere(
      ({ id, teacherId }) => id === call.params.presetId && teacherId === call.teacher.id,
    )
  }),
]

function readRequest(
  { body, clock }: TeacherCall & WithBody<PolishRequest>,
  essay: StoredEssay,
): PolishRequest {
  const polishTypes = listOf(body.polishTypes).map(text) as RePolishType[]
  const require = text(body.require).trim()
  const parentIds = (body.parentIds ?? {}) as PolishRequest['parentIds']
  if (!polishTypes.length) throw new Refusal(400, '请至少选择一篇需要修改的润色稿')
  if (!require) throw new Refusal(400, '请填写修改要求')
  // Checks against the same entry that the app receives, so a type is accepted only if it is
  // offered there. One unavailable type refuses the whole request.
  const { availableTypes } = toPolishEntry(essay, clock)
  if (!polishTypes.every((type) => availableTypes!.includes(type))) {
    throw new Refusal(1002, '缺少所选的润色稿，无法修改')
  }
  return { requestKey: text(body.requestKey), polishTypes, require, parentIds }
}

/** Adopts the revisions that aren't outdated. Refuses if there are none, or one isn't written. */
function adoptAll(call: TeacherCall, ids: string[]) {
  // All ids are looked up and checked before the first adoption, so a refusal never leaves half of
  // them adopted.
  const found = ids.map((id) => findRevision(call, id))
  if (found.some(({ revision }) => revision.status !== 'Success')) {
    throw new Refusal(1001, '修改稿还没有生成')
  }
  // Outdated revisions are passed over silently as long as one other remains: of three with one
  // outdated, two are adopted.
  const adoptable = found.filter(({ essay, revision }) => !isOutdated(essay, revision))
  if (!adoptable.length) throw new Refusal(1001, '正式内容已被修改，请基于最新稿重新生成')
  for (const { essay, revision } of adoptable) {
    // A revision that is already in force is skipped, so repeating the request succeeds without
    // adopting it twice.
    if (!isCurrent(essay, revision)) adopt(essay, revision)
  }
}

function findRevision(call: TeacherCall, id: string) {
  const isIt = (revision: { id: string }) => revision.id === id
  const essay = checkEditable(
    call,
    gradedEssays(call).find((graded) => allRevisions(graded).some(isIt)),
  )
  // The essay was found by this very id, so the second search cannot come back empty.
  return { essay, revision: allRevisions(essay).find(isIt)! }
}

const gradedEssays = (call: TeacherContext) =>
  essays(call.state).filter((essay) => essay.correctResult && maySeeWork(call, essay))

/** Refuses an essay that is not graded, or too old to be changed. */
function checkEditable({ clock }: TeacherCall, essay?: StoredEssay): StoredEssay {
  // Takes undefined too, so that callers can pass on the result of a `find`. A missing essay and
  // an ungraded one get the same answer.
  if (!essay?.correctResult) throw new Refusal(1002, '内容不存在或已被删除')
  if (isArchived(essay, clock)) throw new Refusal(1001, '180天前的作文仅可导出，无法修改')
  return essay
}

/** The latest first. */
const presetsOf = ({ state, teacher }: TeacherContext): PolishPreset[] =>
  polishPresets(state)
    .filter(({ teacherId }) => teacherId === teacher.id)
    .map(({ id, name, require, polishTypes }) => ({ id, name, require, polishTypes }))
    .reverse()
