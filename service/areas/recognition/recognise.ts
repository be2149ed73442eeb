/*
 * Completes a recognition run by giving its pages a pupil and a status and handing in the matched
 * ones. `finishRun` first sets the parts that each page would hand in, then `matchPages` assigns
 * pupils, and `handInMatched` may still turn a match into a duplicate, a missing first draft or a
 * lack of quota. All of them change the run's pages in place, and the run's own status is set
 * last.
 */
import type { PageStatus } from '@/api/homework/recognition'
import { pictures } from '@service/core/pictures/background'
import type { State } from '@service/core/state'
import { addFile, readStored } from '@service/core/storage'
import { pupils } from '@service/school/classes'
import { allHomework, type Homework } from '@service/school/homework/homework'
import { remainingGradings } from '@service/school/quota'
import type { TeacherCall } from '@service/school/route'
import {
  obstacleFor,
  takeIn,
  worksByPupil,
  type HandIn,
  type Intake,
} from '@service/school/works/intake'
import { pageFrom } from '@service/school/works/pages'
import { pageStatus, runType, type Outcome, type StoredPage, type StoredRun } from './runs'

/** Finds the pupils of a run's pages, and hands in what it has found. */
export async function finishRun(
  call: TeacherCall,
  intake: Intake,
  homework: Homework,
  run: StoredRun,
  outcome: Outcome,
) {
  const isMultiColumn = run.type === runType.essayColumns
  for (const page of run.pages) {
    page.handedIn = isMultiColumn ? await splitStored(call.state, page) : [page]
  }
  // It may have been deleted meanwhile.
  if (!allHomework(call.state).has(homework.id)) return
  // Nothing from here on awaits, so no other request can delete the homework between the check
  // above and the hand-in.
  matchPages(call.state, intake, homework, run.pages, outcome)
  // An outcome of "Detected" leaves the pages matched but not handed in.
  if (outcome.status !== 'Detected') handInMatched(call, intake, homework, run.pages)
  // This has to follow the hand-in, which can take the matched status away from a page.
  for (const page of run.pages) if (page.status !== pageStatus.matched) page.handedIn = []
  run.status = outcome.status ?? 'Corrected'
}

async function splitStored(state: State, page: StoredPage) {
  const { bytes } = (await readStored(state, page.imgUrl))!
  // If splitting fails or finds no columns, the whole page is handed in as it is.
  const columns = await pictures.splitPage(bytes).catch(() => [])
  if (!columns.length) return [page]
  return columns.map((column) => pageFrom(state, addFile(state, { bytes: column }, 'jpg')))
}

/** Stands in for reading names: the pages go to the pupils in the order of the roster. */
function matchPages(
  state: State,
  { works }: Intake,
  homework: Homework,
  pages: StoredPage[],
  { pages: wanted = [] }: Outcome,
) {
  const roster = worksByPupil(state, homework, works)
  const waiting = roster.filter(({ work }) => !work)
  const handedIn = roster.filter(({ work }) => work)
  pages.forEach((page, index) => {
    page.status = wanted[index] ?? usualStatus(index, handedIn.length > 0)
    if (page.status === pageStatus.failed) return
    const isDuplicate = page.status === pageStatus.duplicate && handedIn.length > 0
    const group = isDuplicate || !waiting.length ? handedIn : waiting
    // With more pages than pupils the count starts again: for three pupils, the page at index 3
    // goes to the first one, who then has two pages. For an empty group the remainder is NaN, no
    // pupil is found, and the page fails.
    page.pupilId = group[index % group.length]?.pupil.id
    if (!page.pupilId) page.status = pageStatus.failed
  })
}

/** Every seventh page can't be read, and every tenth is of somebody who has handed in. */
function usualStatus(index: number, areSomeHandedIn: boolean): PageStatus {
  // Indexes 6, 13 and 20 fail, while 9 and 19 are duplicates. Index 69 fits both rules and fails,
  // because this one is tested first.
  if (index % 7 === 6) return pageStatus.failed
  return index % 10 === 9 && areSomeHandedIn ? pageStatus.duplicate : pageStatus.matched
}

function handInMatched(call: TeacherCall, intake: Intake, homework: Homework, pages: StoredPage[]) {
  const handIns: HandIn[] = []
  const matched = pages.filter(({ status }) => status === pageStatus.matched)
  // The set gives one round for each pupil, so several pages of one pupil become a single hand-in.
  for (const pupilId of new Set(matched.map((page) => page.pupilId))) {
    const pupil = pupils(call.state).get(pupilId)!
    const own = matched.filter((page) => page.pupilId === pupilId)
    const obstacle = obstacleFor(call.state, intake, homework, pupil)
    if (obstacle) {
      const { duplicate, noFirstDraft } = pageStatus
      for (const page of own)
        page.status = obstacle.reason === 'handedIn' ? duplicate : noFirstDraft
    } else if (handIns.length >= remainingGradings(call)) {
      // With two gradings left, the third pupil without an obstacle ends up here with all their
      // pages. Pupils with an obstacle are sorted out before and don't use up the quota.
      for (const page of own) page.status = pageStatus.noQuota
    } else {
      // A page that was split contributes its columns in its place, so the order of the pages
      // holds.
      const handedIn = own.flatMap((page) => page.handedIn)
      handIns.push({
        pupil,
        pages: handedIn.map(({ imgUrl, resizeUrl }) => ({ imgUrl, resizeUrl })),
      })
    }
  }
  // The hand-ins are passed on together after the loop, which is why the loop compares their
  // number with the quota itself.
  if (handIns.length) takeIn(call, intake, homework, handIns)
}
