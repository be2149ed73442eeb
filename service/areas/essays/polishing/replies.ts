/*
 * Builds the replies about custom polishing from an essay and its tasks, without changing either.
 * A task is converted revision by revision, and the entry sums up the latest task. Whether a
 * revision is current, outdated or pending is worked out from the stored texts and ids for each
 * reply, so these answers follow the teacher's edits at once.
 */
import type {
  GenerationStatus,
  PolishEntry,
  PolishRecord,
  PolishResult,
  PolishTask,
} from '@/api/essays/customPolish'
import { compare } from '@service/areas/essays/compare'
import { polishKinds } from '@service/areas/essays/polishKinds'
import type { StoredEssay } from '@service/areas/essays/records'
import { countWords } from '@service/areas/essays/wordCount'
import { versionOf } from '@service/areas/essays/writing'
import { localTime, type Clock } from '@service/core/clock'
import { canRevoke, isCurrent } from './adoption'
import type { Revision, StoredTask } from './records'
import { officialText } from './tasks'

/**
 * In milliseconds, like the clock's time from which isArchived subtracts 180 of these.
 */
const day = 24 * 3600_000

/** Old essays can be exported, but not changed. */
export const isArchived = ({ createTime }: StoredEssay, clock: Clock) =>
  createTime < localTime(clock.now() - 180 * day)

export function toPolishEntry(essay: StoredEssay, clock: Clock): PolishEntry {
  const { correctResult, polishing } = essay
  const types = polishKinds.map(({ type }) => type)
  // Undefined before the first task; the entry then has no last use and nothing is generating.
  const latest = polishing!.tasks.at(-1)
  const status = latest && statusOf(latest)
  const generating = status === 'Waiting' || status === 'Running'
  return {
    availableTypes: types.filter((type) => officialText(essay, type)),
    revocableTypes: types.filter((type) => canRevoke(essay, type)),
    language: correctResult!.zwType,
    defaultWordNum: correctResult!.require.wordNum,
    defaultWordNumMax: correctResult!.require.wordNumMax,
    archived: isArchived(essay, clock),
    lastUsed: latest && { require: latest.require },
    lastUsedTypes: latest?.types,
    taskId: latest?.id,
    generating,
    hasPendingResult:
      !generating && latest?.revisions.some((revision) => isPending(essay, revision)),
  }
}

export function toPolishTask(essay: StoredEssay, task: StoredTask): PolishTask {
  return {
    id: task.id,
    status: statusOf(task),
    records: task.revisions.map((revision) => toPolishRecord(essay, task, revision)),
  }
}

function toPolishRecord(essay: StoredEssay, task: StoredTask, revision: Revision): PolishRecord {
  const { id, type, status, errorMsg, content, require, previousRequire } = revision
  const isDone = status === 'Success'
  // Word count and diffs are only worked out for a finished revision; for the others the payload
  // is null.
  return {
    id,
    taskId: task.id,
    polishType: type,
    generationStatus: status,
    errorMsg,
    isCurrent: isCurrent(essay, revision),
    baseOutdated: isOutdated(essay, revision),
    content,
    require: { require, previousRequire },
    resultPayload: isDone ? resultOf(essay, revision) : null,
  }
}

function resultOf({ correctResult, writing }: StoredEssay, revision: Revision): PolishResult {
  const { type, base, content } = revision
  const { zwType, require } = correctResult!
  const wordNum = countWords(content, zwType)
  // Without a minimum, any count matches, even if a maximum is set. With a minimum of 400 and no
  // maximum, 399 words don't match and 450 do.
  const least = require.wordNum ?? 0
  const most = require.wordNumMax ?? Infinity
  return {
    wordNum,
    wordNumMatched: !least || (wordNum >= least && wordNum <= most),
    // The upgraded version is a rewrite, so a diff with the pupil's text is useless.
    diffList: type === 'Model' ? null : compare(versionOf(writing!, 'pupil'), content),
    baseDiffList: base === content ? [] : compare(base, content),
  }
}

/** The official version has changed since the revision was started. */
export const isOutdated = (essay: StoredEssay, revision: Revision) =>
  !isCurrent(essay, revision) && revision.official !== officialText(essay, revision.type)

/**
 * An adopted revision becomes pending again when the teacher edits the official text, because it
 * is no longer current.
 */
const isPending = (essay: StoredEssay, revision: Revision) =>
  revision.status === 'Success' && !isCurrent(essay, revision)

/**
 * Sums up the revisions as one status. One success is enough for a successful task, so a task with
 * a failed and a successful revision is 'Success', and 'Failed' means that none succeeded.
 */
function statusOf({ revisions }: StoredTask): GenerationStatus {
  const has = (status: GenerationStatus) => revisions.some((one) => one.status === status)
  if (has('Running')) return 'Running'
  // A task that has begun counts as running: one revision finished and one still waiting gives
  // 'Running', not 'Waiting'.
  if (has('Waiting'))
    return revisions.every((one) => one.status === 'Waiting') ? 'Waiting' : 'Running'
  return has('Success') ? 'Success' : 'Failed'
}
