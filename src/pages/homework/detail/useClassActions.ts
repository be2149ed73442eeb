/*
 * Builds the list of actions for a homework's class. The page hands in functions instead of
 * values, and the computed list calls them, so it can follow a change to another homework or
 * draft. Most actions open a page; the others show something on the page itself, send a reminder
 * or concern the roster.
 */
import {
  IconAward,
  IconBell,
  IconBookmark,
  IconBooks,
  IconChartBar,
  IconChecks,
  IconCopyCheck,
  IconFilePlus,
  IconInbox,
  IconNews,
  IconRefresh,
  IconWriting,
} from '@tabler/icons-vue'
import { computed } from 'vue'
import type { ClassAction } from '@/components/classOverview/ActionBar.vue'
import { remindClass } from '@/components/classOverview/remindClass'
import { rosterAction } from '@/components/classOverview/rosterAction'
import { contentUrl } from '@/config/contentFiles'
import { openPage } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'

interface Homework {
  homeworkId: () => string
  classId: () => string
  /** Whose collected essays are shown: as the homework itself says. */
  classOfHomework: () => string
  /**
   * While this is false, 提交二稿 is missing from the list.
   */
  canStartSecondDraft: () => boolean
  /** What the page itself shows. */
  open: Record<'sharing' | 'secondDraft' | 'review' | 'regrade', () => unknown>
  rosterChanged: () => unknown
}

/**
 * The tool's address is a parameter itself and therefore encoded. What is appended later, such as
 * `&homeworkId=7`, belongs to the page around the tool.
 */
const webTool = (name: 'qz-essay-newspaper' | 'qz-zw-sentence-trainer') =>
  `/pages/agent/html/index?htmlUrl=${encodeURIComponent(contentUrl(`html/${name}/index.html`))}` as const

export function useClassActions({
  homeworkId,
  classId,
  classOfHomework,
  canStartSecondDraft,
  open,
  rosterChanged,
}: Homework) {
  // Called once, outside the computed list, so the busy state survives when the list is built
  // again.
  const { run } = useBusy()

  return computed((): ClassAction[] => {
    const query = `homeworkId=${homeworkId()}`
    // The `run` of an action is its `start`, not the `run` of `useBusy` above.
    const action = (name: string, icon: ClassAction['icon'], start: () => unknown) => ({
      name,
      icon,
      run: start,
    })
    // The array gives the order of the actions. The sentence trainer gets no homework id, and the
    // essay collection goes by class.
    return [
      action('收作业', IconInbox, open.sharing),
      action('班级作文报', IconNews, () => openPage(`${webTool('qz-essay-newspaper')}&${query}`)),
      action('一键提醒', IconBell, () => run(() => remindClass(homeworkId()))),
      ...(canStartSecondDraft() ? [action('提交二稿', IconFilePlus, open.secondDraft)] : []),
      action('好句收藏', IconBookmark, () =>
        openPage(`/pages/homework/goodSentence/index?${query}`),
      ),
      action('班级分析报告', IconChartBar, () =>
        openPage(`/pages/homework/statistic/index?${query}`),
      ),
      action('作文查重', IconCopyCheck, () => openPage(`/pages/homework/dupCheck/index?${query}`)),
      action('标记审核', IconChecks, open.review),
      action('管理范文', IconAward, () => openPage(`/pages/homework/model/index?${query}`)),
      action('一键重批', IconRefresh, open.regrade),
      action('写作句式训练', IconWriting, () => openPage(webTool('qz-zw-sentence-trainer'))),
      action('学生作文集', IconBooks, () =>
        openPage(`/pages/class/zwGather/index?classId=${classOfHomework()}`),
      ),
      rosterAction(classId, rosterChanged),
    ]
  })
}
