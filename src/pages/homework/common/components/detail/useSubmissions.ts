import { reactive, shallowReactive } from 'vue'
import { failureMessage } from '@/api/failure'
import type { CommonWorkRecord } from '@/api/smartGrading/commonWorks'
import { getSmartSubmitInfo, SubmitStatus } from '@/api/smartGrading/smartSubmissions'
import type { SubmitCounts } from '@/components/classOverview/usePupilList'
import { toSubmission, type Submission } from '@/components/smartGrading/submission'
import { toast } from '@/platform/dialogs'
import { reloadWhenOutdated } from '@/utils/page/reloadWhenOutdated'
import { trackLatest } from '@/utils/page/trackLatest'

/* The tabs, by their positions. */
export const submittedTab = 0
export const missingTab = 1
/* Those of the submitted works: waiting for a comment, and commented on. */
export const pendingTab = 0
export const reviewedTab = 1

export type SubmissionList = ReturnType<typeof useSubmissions>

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

  /** What the pupils on the screen were asked for by. */
  let shown: { tab: number; commentTab: number; keyword: string } | undefined
  const newRequest = trackLatest()

  /** Keeps the pupils on the screen while the same ones are loaded anew, even if that fails. */
  async function load() {
    if (!homeworkId) return
    const isLatest = newRequest()
    const wanted = { tab: list.tab, commentTab: list.commentTab, keyword: list.keyword.trim() }
    if (JSON.stringify(wanted) !== JSON.stringify(shown)) {
      shown = undefined
      Object.assign(list, { pupils: [], isLoading: true, failure: '' })
    }
    try {
      const { pupils, counts } = await request(wanted)
      if (!isLatest()) return
      shown = wanted
      list.pupils = pupils
      list.isLoading = false
      list.counts = [counts.submittedCount, counts.notSubmittedCount]
      if (wanted.tab === submittedTab) noteSubmitted(pupils, wanted)
      report(counts)
    } catch (error) {
      console.warn(error)
      if (!isLatest()) return
      if (shown) return toast('刷新失败，请稍后再试', { yields: true })
      list.failure = failureMessage(error, '加载失败')
      list.isLoading = false
    }
  }
  reloadWhenOutdated(load)

  async function request(wanted: { tab: number; commentTab?: number; keyword?: string }) {
    const isMissing = wanted.tab === missingTab
    const { pupils, ...counts } = await getSmartSubmitInfo<CommonWorkRecord>(homeworkId, {
      status: isMissing ? SubmitStatus.notSubmitted : SubmitStatus.submitted,
      studentName: wanted.keyword || null,
      ...(!isMissing && { commentStatus: wanted.commentTab === reviewedTab ? 2 : 1 }),
    })
    return { pupils: pupils.map(toSubmission), counts }
  }

  function noteSubmitted(pupils: Submission[], { commentTab, keyword }: NonNullable<typeof shown>) {
    const keys = new Set(pupils.map(({ key }) => key))
    for (const key of collapsed) if (!keys.has(key)) collapsed.delete(key)
    const everyone = list.counts[submittedTab]
    if (!keyword) {
      const others = Math.max(0, everyone - pupils.length)
      list.commentCounts =
        commentTab === pendingTab ? [pupils.length, others] : [others, pupils.length]
    } else if (list.commentCounts.length) {
      // The service counts the whole class, but lists only those who were searched for. What has been
      // handed in or deleted since was most likely waiting for a comment.
      const reviewed = list.commentCounts[reviewedTab]
      list.commentCounts = [Math.max(0, everyone - reviewed), reviewed]
    }
  }

  /** Lists the pupils of a tab. A tap on the current one begins anew, too. */
  function show(tab: number) {
    shown = undefined
    list.tab = tab
    list.commentTab = pendingTab
    return load()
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

  /** Everybody who has not handed in, whatever was searched for. */
  async function everyMissing(): Promise<Submission[]> {
    if (shown?.tab === missingTab && !shown.keyword) return list.pupils
    return (await request({ tab: missingTab })).pupils
  }

  return Object.assign(list, { collapsed, load, show, showComments, countCommented, everyMissing })
}
