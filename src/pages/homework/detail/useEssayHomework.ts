import { computed, onScopeDispose, ref } from 'vue'
import { getEssayStatus } from '@/api/essays/essays'
import {
  getEssayHomeworkSummary,
  getEssaySubmitInfo,
  type EssayHomeworkSummary,
} from '@/api/homework/essayHomework'
import { getEssayHomework } from '@/api/homework/homework'
import { createSecondDraft, getDraftType } from '@/api/homework/secondDrafts'
import type { EssayLanguage } from '@/api/questions/questions'
import { countsMessage } from '@/components/classOverview/opener'
import { usePupilList } from '@/components/classOverview/usePupilList'
import { appEvents } from '@/platform/appEvents'
import { toast } from '@/platform/dialogs'
import { decodeQueryValue, usePage } from '@/platform/pages'
import { pupilTabs } from './pupilTabs'

export type EssayHomework = EssayHomeworkSummary & { homeworkId: string; language: EssayLanguage }

/**
 * An essay homework with its pupils. Its second drafts are a homework of their own, with another id:
 * the page shows one of the two, and `list.homeworkId` says which.
 */
export function useEssayHomework(reloadSummary: () => Promise<unknown>) {
  const { query, opener } = usePage<'pages/homework/detail/index'>()
  const openedId = decodeQueryValue(query.homeworkId)

  const summary = ref<EssayHomework>()

  async function loadSummary(): Promise<EssayHomework> {
    const id = list.homeworkId
    const loaded = await getEssayHomeworkSummary(id)
    // Without a question, only the homework's record has the language.
    const language =
      loaded?.questionInfo?.subject || query.zwType || (await getEssayHomework(id)).subject
    return { ...loaded, homeworkId: id, language: language === 'English' ? 'English' : 'Chinese' }
  }

  const list = usePupilList({
    homeworkId: openedId,
    tabs: pupilTabs,
    load: getEssaySubmitInfo,
    getStatus: getEssayStatus,
    selectsAll: true,
    report(homeworkId, counts) {
      // After a change of drafts, the summary is the other one's until it has been loaded again.
      const current = summary.value?.homeworkId === homeworkId ? summary.value : undefined
      const { homeworkName: name, className } = current ?? {}
      opener.emit('updateHomeworkItem', countsMessage({ homeworkId, name, className }, counts))
    },
  })

  // A result leads from pupil to pupil, and other pages of the homework to any of them.
  onScopeDispose(
    appEvents.on('essayScored', ({ answerId, score }) => list.showScore(answerId, score)),
  )

  /** The homework of each draft. None: there is no second draft. */
  const drafts = ref<{ first: string; second: string }>()
  const isSecondDraft = computed(() => drafts.value?.second === list.homeworkId)

  async function loadDrafts() {
    const { second, relationId } = (await getDraftType(openedId)) ?? {}
    if (second) drafts.value = { first: relationId ?? '', second: openedId }
    else if (relationId) drafts.value = { first: openedId, second: relationId }
  }

  function openDraft(homeworkId: string) {
    void list.openHomework(homeworkId)
    void reloadSummary()
  }

  async function startSecondDraft() {
    const first = list.homeworkId
    const second = await createSecondDraft(first)
    if (!second || typeof second === 'object') throw new Error('The reply has no homework')
    toast('开启成功，您现在可以开始提交二稿了')
    drafts.value = { first, second }
    list.tab = 0
    openDraft(second)
    opener.emit('resetPage')
  }

  if (openedId) {
    void list.load()
    loadDrafts().catch((error) => console.warn(error))
  }

  return { summary, loadSummary, list, drafts, isSecondDraft, openDraft, startSecondDraft }
}
