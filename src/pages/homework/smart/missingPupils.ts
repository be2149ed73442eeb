/*
 * Asks the service for those who have not submitted and gives each pupil an id and a name to show.
 */
import type { PupilOrder } from '@/api/homework/homework'
import { getSmartSubmitInfo, SubmitStatus } from '@/api/smartGrading/smartSubmissions'

/** The pupils of a homework who have not handed in. */
export async function getMissingPupils(
  homeworkId: string,
  search: { studentName: string; sortType?: PupilOrder } = { studentName: '' },
) {
  const query = { ...search, status: SubmitStatus.notSubmitted }
  const { pupils } = await getSmartSubmitInfo(homeworkId, query)
  // A third pupil without any id or name gets the id "2" and the name "学生3".
  return pupils.map(({ studentId, id, studentName, name, studentNo, status }, index) => ({
    id: String(studentId || id || index),
    name: studentName || name || `学生${index + 1}`,
    studentNo,
    status,
  }))
}
