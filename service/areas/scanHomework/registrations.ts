/*
 * Works out each pupil's registration state and points from the roster, the works and the awards.
 * Nothing derived is stored, so edits to a rule also change the points of earlier registrations.
 */
import type { ScanSubmitInfoItem } from '@/api/scanHomework/scanHomework'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { pupils, pupilsOf } from '@service/school/classes'
import { allHomework, type Homework } from '@service/school/homework/homework'
import { worksIn } from '@service/school/works/works'
import { scanWorks, type ScanDetails } from './homework'

/** Points that the teacher gave or took by hand. */
export const pointAwards = defineTable<{
  id: string
  homeworkId: string
  pupilId: string
  points: number
  label: string
}>({ belongsTo: { homeworkId: allHomework, pupilId: pupils } })

/** The roster of the class, with what is registered for each pupil. */
export function registrationsOf(
  state: State,
  { id: homeworkId, classId, details }: Homework<ScanDetails>,
): ScanSubmitInfoItem[] {
  // Indexed by pupil, so the loop below needs no search through the works.
  const works = new Map(
    worksIn(state, scanWorks, { homeworkId }).map((work) => [work.pupilId, work]),
  )
  const awards = pointAwards(state).filter((award) => award.homeworkId === homeworkId)

  return pupilsOf(state, classId).map(({ id: studentId, name: studentName, studentNo }) => {
    const work = works.get(studentId)
    // Finds nothing for a pupil without a work or item, or once the rule has lost the code. The
    // item then counts 0 points.
    const item = details.rule?.ruleItems?.find(({ itemCode }) => itemCode === work?.itemCode)
    // Awards count without a registration too. An item of 2.5 and an award of -3 give -0.5.
    const awarded = awards.filter(({ pupilId }) => pupilId === studentId)
    return {
      studentId,
      studentName,
      studentNo,
      itemCode: work?.itemCode,
      itemName: item?.itemName,
      submitStatus: work ? '1' : '0',
      points: awarded.reduce((sum, { points }) => sum + points, Number(item?.points ?? 0)),
      answerId: work?.id ?? null,
    }
  })
}

export const isRegistered = ({ submitStatus }: ScanSubmitInfoItem) => submitStatus === '1'
