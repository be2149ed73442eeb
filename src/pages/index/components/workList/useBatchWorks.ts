/*
 * Fills an expanded batch with its works and, for smart homework, the reference answer. A watcher
 * starts a load when the batch opens, is replaced or has its changes raised. Replies are checked
 * against the batch's counters before they are written into it, so a slow one can't undo what was
 * done meanwhile.
 */
import { watch, type Ref } from 'vue'
import { getBatchEssays } from '@/api/essays/essays'
import { failureMessage } from '@/api/failure'
import { batchKind } from '@/api/home/gradingBatches'
import { getSmartWorks } from '@/api/smartGrading/smartWorks'
import { getWordWorks } from '@/api/words/wordWorks'
import type { GradingBatch } from '@/api/homework/tasks'
import { toast } from '@/platform/dialogs'
import { useBusy } from '@/utils/page/useBusy'
import type { BatchItem } from './batchItem'

/**
 * Loads a batch's works each time it is expanded, and again when they change; the old ones stay
 * visible meanwhile.
 */
export function useBatchWorks(item: Ref<BatchItem>) {
  const { hasLeft } = useBusy()

  async function load(batch: BatchItem) {
    try {
      await loadWorks(batch)
    } catch (error) {
      // Without works there is nothing to show, and closing the batch lets the next expansion try
      // again. Older works stay open.
      if (!batch.works) batch.isOpen = false
      if (!hasLeft()) toast(failureMessage(error, '获取批次下的批改记录失败！'))
    }
  }

  // An expanded batch that is remounted by scrolling already has its works.
  if (item.value.isOpen && !item.value.works) void load(item.value)
  // The first source yields the batch itself, so an open batch that is replaced by a new object
  // loads too.
  watch(
    [() => item.value.isOpen && item.value, () => item.value.changes],
    ([opened]) => opened && load(opened),
  )
}

async function loadWorks(batch: BatchItem): Promise<void> {
  const { changes, edits } = batch
  const loaded = await fetchWorks(batch.batchInfo)
  // A deletion or regrade calls for a load of its own, from the watcher or at the next expansion,
  // so this reply is dropped.
  if (batch.changes !== changes) return
  // Edits don't trigger the watcher, so the load has to repeat itself here.
  if (batch.edits !== edits) return loadWorks(batch)
  Object.assign(batch, loaded)
}

async function fetchWorks(batch: GradingBatch): Promise<Pick<BatchItem, 'works' | 'question'>> {
  switch (batchKind(batch)) {
    case 'essay':
      return { works: await getBatchEssays(batch.id) }
    case 'word':
      return { works: await getWordWorks(batch.id) }
    case 'smart': {
      const { works, answer } = await getSmartWorks(batch.id)
      return { works, question: answer }
    }
  }
}
