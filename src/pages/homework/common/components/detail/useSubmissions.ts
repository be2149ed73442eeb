import { reactive, shallowReactive } from 'vue'
import type { CommonWorkRecord } from '@/api/smartGrading/commonWorks'
import { getSmartSubmitInfo, SubmitStatus } from '@/api/smartGrading/smartSubmissions'
import type { SubmitCounts } from '@/components/classOverview/usePupilList'
import { toSubmission, type Submission } from '@/components/smartGrading/submission'
import { useListLoading } from '@/utils/page/useListLoading'

/* The tabs, by their positions. */
export const submittedTab = 0
export const missingTab = 1
/* Those of the submitted works: waiting for a comment, and commented on. */
export const pendingTab = 0
export const reviewedTab = 1

export type SubmissionList = ReturnType<typeof useSubmissions>

interface Query {
  tab: number
  commentTab: number
  keyword: string
}

const queryOf = ({ tab, commentTab, keyword }: Query): Query => ({
  tab,
  commentTab,
  keyword: keyword.trim(),
})

/** `report` tells the page's opener how many have handed in. */
export function useSubmissions(homeworkId: string, report: (counts: SubmitCounts) => unknown) {
  const list = shallowReactive({
    tab: submittedTab,
    commentTab: pendingTab,
    keyword: '',
    /** Those of the tab. Those of the missing one have only a name. */
    pupils: [] as Submission[],
    /** Of the whole class, by tab. Empty until they are known, as are the next ones. */
    counts: homeworkId ? [] : [0, 0],
    /** By comment tab. */
    commentCounts: homeworkId ? [] : [0, 0],
    isLoading: Boolean(homeworkId),
    failure: '',
  })
  /** The works of which only the heading shows. */
  const collapsed = reactive(new Set<string>())

  /** Everybody who has not handed in, while they are listed. */
  let missing: Submission[] | undefined

  const { load, restart } = useListLoading(list, {
    query: () => (homeworkId ? queryOf(list) : undefined),
    request,
    show({ pupils, counts }, query) {
      list.pupils = pupils
      missing = query.tab === missingTab && !query.keyword ? pupils : undefined
      list.counts = [counts.submittedCount, counts.notSubmittedCount]
      if (query.tab === submittedTab) noteSubmitted(pupils, query)
      report(counts)
    },
    clear() {
      list.pupils = []
      missing = undefined
    },
  })

  async function request({ tab, commentTab, keyword }: Query) {
    const isMissing = tab === missingTab
    const { pupils, ...counts } = await getSmartSubmitInfo<CommonWorkRecord>(homeworkId, {
      status: isMissing ? SubmitStatus.notSubmitted : SubmitStatus.submitted,
      studentName: keyword || null,
      ...(!isMissing && { commentStatus: commentTab === reviewedTab ? 2 : 1 }),
    })
    return { pupils: pupils.map(toSubmission), counts }
  }

  function noteSubmitted(pupils: Submission[], { commentTab, keyword }: Query) {
    const keys = new Set(pupils.map(({ key }) => key))
    for (const key of collapsed) if (!keys.has(key)) collapsed.delete(key)
    const everyone = list.counts[submittedTab]
    if (!keyword) {
      const others = Math.max(0, everyone - pupils.length)
      list.commentCounts =
        commentTab === pendingTab ? [pupils.length, others] : [others, pupils.length]
    } else if (list.commentCounts.length) {
      // The service counts the whole class, but lists only those who were searched for. New works wait
      // for a comment, and what was deleted most likely stood on the screen.
      const [pending, reviewed] = list.commentCounts
      const wasReviewed = commentTab === reviewedTab && everyone < pending + reviewed
      list.commentCounts = wasReviewed
        ? [pending, Math.max(0, everyone - pending)]
        : [Math.max(0, everyone - reviewed), reviewed]
    }
  }

  /** Lists the pupils of a tab. A tap on the current one begins anew, too. */
  function show(tab: number) {
    list.tab = tab
    list.commentTab = pendingTab
    return restart()
  }

  function showComments(commentTab: number) {
    list.commentTab = commentTab
    return load()
  }

  /** So many works more have a comment now. A list that was searched for doesn't tell. */
  function countCommented(more: number) {
    const [pending, reviewed] = list.commentCounts
    if (pending === undefined) return
    list.commentCounts = [Math.max(0, pending - more), Math.max(0, reviewed + more)]
  }

  /** Whatever was searched for. `isLatest`: without those who have handed in since. */
  const everyMissing = async ({ isLatest = false } = {}) =>
    missing && !(isLatest && missing.length)
      ? missing
      : (await request({ tab: missingTab, commentTab: pendingTab, keyword: '' })).pupils

  return Object.assign(list, {
    collapsed,
    load,
    show,
    showComments,
    countCommented,
    everyMissing,
  })
}
