import { getClasses } from '@/api/classes/classes'
import { getQuestionHomework } from '@/api/homework/questionHomework'
import { askModal } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { requireList } from '@/utils/lists/listReplies'

async function isGivenToClass(questionId: string): Promise<boolean> {
  const classes = requireList(await getClasses())
  const homework = classes.map((item) => getQuestionHomework(questionId, String(item.id)))
  return (await Promise.all(homework)).flat().length > 0
}

/** Where changes are saved: without an id, as a new question. */
interface Target {
  id?: string
  /** For the `decided` of the next step's address: it need not ask again. */
  decided?: true
}

/**
 * Asks whether a changed question becomes a new one, if a class has it: homework has no words of its
 * own, and pupils who are late would be graded by others than they were given. Undefined when the
 * teacher decides nothing.
 */
export function useChangedQuestion(id: string | undefined) {
  let target: Target | undefined = usePage().query.decided ? { id } : undefined

  return async (isChanged: boolean): Promise<Target | undefined> => {
    if (target || !id || !isChanged || !(await isGivenToClass(id))) return target ?? { id }
    const answer = await askModal({
      content: '这道题已布置给班级。修改原题目，已布置的作业也会改变。',
      confirmText: '另存为新题目',
      cancelText: '修改原题目',
    })
    if (answer === 'dismissed') return undefined
    return (target = { id: answer === 'confirmed' ? undefined : id, decided: true })
  }
}
