import { deletePupil, unbindPupil, type StudentRecord } from '@/api/classes/pupils'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import type { Roster } from './useRoster'

/* Each asks first, and rejects when the service refuses. */

export async function confirmDeletion(roster: Roster, { id }: StudentRecord) {
  const content = '是否确认删除该学生，其全部作业、成绩和家长绑定也将被删除，删除后不可恢复'
  const answer = await askModal({ title: '温馨提示', content, danger: true })
  if (answer !== 'confirmed') return
  // The list may have loaded again while the question was open.
  if (!roster.pupils.some((pupil) => pupil.id === id)) return toast('该学生已不在本班级')
  await withLoading('删除中...', () => deletePupil(id))
  toast('删除成功')
  void roster.load(true)
}

/** Removes all parents of a pupil. Resolves to whether the teacher confirmed it. */
export async function confirmUnbinding(roster: Roster, { id, name, parentCount }: StudentRecord) {
  const parents = Number(parentCount)
  const loss = parents > 1 ? `该学生的 ${parents} 位家长都将无法查看本班作业，` : ''
  const content = `解除绑定学生${name}后，${loss}不可撤销，请确认是否解除绑定？`
  const answer = await askModal({ title: '温馨提示', content, danger: true })
  if (answer !== 'confirmed') return false
  const reply = await withLoading('解绑中...', () => unbindPupil(id))
  toast(`${name}解绑${reply === false ? '失败' : '成功'}`)
  void roster.load()
  return true
}
