import type { StudentParentRecord } from '@/api/classes/pupils'

export const parentName = ({ nickName, phone }: StudentParentRecord) => nickName || phone || '家长'

const labelOf = (parent: StudentParentRecord) =>
  `${parent.identityName ?? ''}（${parentName(parent)}）`

/** What the teacher is told before a parent is removed from a pupil with several. */
export function removalWarning(
  pupilName: string,
  parent: StudentParentRecord,
  parents: StudentParentRecord[],
): string {
  const heir = parents.find(({ userId, isOwner }) => userId !== parent.userId && !isOwner)
  return parent.isOwner && heir
    ? `${labelOf(parent)}是最先绑定的家长，移除后由${labelOf(heir)}接管该学生，对方将无法查看该学生的作业。确定移除吗？`
    : `确定将${labelOf(parent)}从${pupilName}的家长中移除吗？移除后对方将无法查看该学生的作业。`
}
