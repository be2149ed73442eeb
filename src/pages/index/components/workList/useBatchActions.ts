import { onScopeDispose, type Ref } from 'vue'
import type {} from '@/api/essays/essayEdits'
import { renameEssay } from '@/api/essays/essays'
import { batchKind } from '@/api/home/gradingBatches'
import { renameWordWork } from '@/api/words/wordWorks'
import type { GradingBatch } from '@/api/homework/tasks'
import { regradePage } from '@/components/records/regradePage'
import { appEvents } from '@/platform/appEvents'
import { toast } from '@/platform/dialogs'
import { openPage, type PageMessage } from '@/platform/pages'
import {
  isBatch,
  markRegraded,
  applyRemark,
  applyScore,
  type WorkItem,
  type WorkRecord,
} from './batchItem'
import { resultOf } from './workPages'

interface BatchList {
  items: Ref<WorkItem[]>
  /** Opens the sheet for regrading word exercises, which have no regrade page. */
  chooseWords: (batchId: string) => unknown
}

type RegradeMessage = PageMessage<'pages/homework/smart/fastUpload/regrade', 'regradeSuccess'>

/**
 * The actions of a list's batches. They belong to the list because a card may have been reloaded by
 * the time a page opened from it reports a change.
 */
export function useBatchActions({ items, chooseWords }: BatchList) {
  const find = (batchId: string) =>
    items.value.filter(isBatch).find(({ batchInfo }) => String(batchInfo.id) === String(batchId))

  const essayBatches = () =>
    items.value.filter(isBatch).filter(({ batchInfo }) => batchKind(batchInfo) === 'essay')
  // Another tab has a list of all essays.
  const stops = [
    appEvents.on('essayScored', ({ answerId, score }) =>
      essayBatches().forEach((batch) => applyScore(batch, answerId, score)),
    ),
    appEvents.on('essayRenamed', ({ answerId, name }) =>
      essayBatches().forEach((batch) => applyRemark(batch, answerId, name)),
    ),
  ]
  onScopeDispose(() => stops.forEach((stop) => stop()))

  function openWork(batch: GradingBatch, work: WorkRecord) {
    const { page, notice } = resultOf(work, batch)
    if (!page) return toast(notice!)
    // The result page can switch to other works of the batch, so the message names its work.
    const showScore = (answerId: string, score: number | string) => {
      const current = find(batch.id)
      if (current) applyScore(current, answerId, score)
    }
    return openPage(page, {
      on: {
        reloadPage: ({ answerId, updateScore }) => showScore(answerId, updateScore),
        updateScore: ({ answerId, score }) => showScore(answerId, score),
      },
    })
  }

  async function saveRemark(batch: GradingBatch, { id }: WorkRecord, name: string) {
    await (batchKind(batch) === 'essay' ? renameEssay : renameWordWork)(id, name)
    const current = find(batch.id)
    if (current) applyRemark(current, id, name)
  }

  function onRegraded(batchId: string, ids: string[]) {
    const batch = find(batchId)
    if (batch) markRegraded(batch, ids)
  }

  /** The batch opens, so that the teacher can follow the works. */
  function onWordsRegraded(batchId: string, ids: string[]) {
    const batch = find(batchId)
    if (batch) batch.isOpen = true
    onRegraded(batchId, ids)
  }

  const openSmartRegrade = (query: string, regradeSuccess: (message: RegradeMessage) => void) =>
    openPage(`/pages/homework/smart/fastUpload/regrade?${query}`, { on: { regradeSuccess } })

  function regrade(batch: GradingBatch) {
    const { id } = batch
    switch (batchKind(batch)) {
      case 'word':
        return chooseWords(id)
      case 'essay':
        return openPage(regradePage({ batchId: id }, batch))
      case 'smart':
        return openSmartRegrade(
          `batchId=${encodeURIComponent(id)}`,
          ({ batchId = id, answerIds = [] }) =>
            String(batchId) === String(id) && onRegraded(id, answerIds),
        )
    }
  }

  const regradeSmartWork = (batchId: string, id: string) =>
    openSmartRegrade(`answerId=${encodeURIComponent(id)}`, () => onRegraded(batchId, [id]))

  return { openWork, saveRemark, onRegraded, onWordsRegraded, regrade, regradeSmartWork }
}
