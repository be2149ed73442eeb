import {
  addPupils,
  deletePupils,
  getPupils,
  updatePupil,
  type StudentRecord,
} from '@/api/classes/pupils'
import { failureMessage, throwUnsent } from '@/api/failure'
import { appEvents } from '@/platform/appEvents'
import { askModal, withLoading } from '@/platform/dialogs'
import { findDoubles, overlap, type Double } from './doubledPupils'

const idOf = ({ id }: StudentRecord) => String(id)
/** The service may send no list for an empty class. */
const load = async (classId: string) => {
  const reply = await getPupils(classId)
  return Array.isArray(reply) ? reply : []
}

/**
 * Adds pupils to a class. The service may add those again who are on its list already; their scores
 * would then miss their parents, so the teacher is asked whether to merge them.
 */
export async function withoutDoubles<Reply>(classId: string, add: () => Promise<Reply>) {
  const known = new Set((await load(classId).catch(throwUnsent)).map(idOf))
  try {
    return await add()
  } finally {
    // Also after a lost reply.
    offerMerging(classId, known).catch(console.warn)
  }
}

/** `text`: the pupils as the teacher has typed or pasted them. */
export const addRoster = (classId: string, text: string) =>
  withoutDoubles(classId, () => addPupils(classId, text))

async function offerMerging(classId: string, known: Set<string>) {
  const { same, unclear } = findDoubles(await load(classId), known)
  const names = same.slice(0, 5).map(({ old }) => old.name)
  const title = `${same.length}名学生原来就在名单中`
  const content = `合并后每人只保留一个，原有的作业、成绩和家长不变，学号以新名单为准：${names.join('、')}${same.length > 5 ? '等' : ''}`
  const areMerged =
    same.length > 0 &&
    (await askModal({ title, content, confirmText: '合并', cancelText: '都保留' })) === 'confirmed'
  const merged = areMerged ? same : []
  for (const double of unclear) {
    if (merged.some((other) => overlap(double, other))) continue
    const { old, added } = double
    const question = {
      title: '是同一名学生吗？',
      content: `名单中原有${labelOf(old)}，刚才又添加了${labelOf(added)}`,
      // Merged by mistake, one would be gone, and the other have his number.
      confirmText: '都保留',
      cancelText: '合并',
    }
    const answer = await askModal(question)
    // A class that is doubled already would ask about everybody.
    if (answer === 'dismissed') break
    if (answer === 'refused') merged.push(double)
  }
  if (merged.length) await merge(classId, merged)
}

const labelOf = ({ name, studentNo }: StudentRecord) =>
  `${name}（${studentNo ? `学号${studentNo}` : '无学号'}）`

async function merge(classId: string, doubles: Double[]): Promise<void> {
  try {
    await withLoading('合并中...', () => mergeAll(classId, doubles))
  } catch (error) {
    const content = failureMessage(error, '请检查网络后重试')
    const answer = await askModal({ title: '合并未完成', content, confirmText: '重试' })
    if (answer === 'confirmed') return merge(classId, doubles)
  } finally {
    appEvents.emit('listsOutdated')
  }
}

/** The old pupils keep their work and parents, and get the new numbers. */
async function mergeAll(classId: string, doubles: Double[]) {
  // The question may have stood there overnight: parents have joined, a colleague has edited the list.
  const current = new Map((await load(classId)).map((pupil) => [idOf(pupil), pupil]))
  const mergeable = doubles.filter(
    ({ old, added }) => current.has(idOf(old)) && !current.get(idOf(added))?.isBindUser,
  )
  const added = mergeable.map((double) => idOf(double.added)).filter((id) => current.has(id))
  // First, because the service may refuse a number that another pupil has.
  if (added.length && (await deletePupils(classId, added)) === false) throw new Error('Not deleted')
  for (const {
    old,
    added: { studentNo },
  } of mergeable) {
    const pupil = current.get(idOf(old))!
    if (studentNo && studentNo !== pupil.studentNo) await updatePupil({ ...pupil, studentNo })
  }
}
