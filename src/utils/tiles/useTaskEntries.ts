/*
 * Combines two remembered lists, the template blocks and the class tools, into the entries of one
 * popup. Replies are stored unfiltered and are filtered and sorted in a computed value, so a new
 * role or stage takes effect without a request. A new subject needs other blocks, which
 * `isOutdated` signals.
 */
import { computed } from 'vue'
import { getClassTools, getTemplateBlocks, type KingKongCategory } from '@/api/home/home'
import { useIdentityStore } from '@/stores/modules/identity'
import { blockFor, inOrder, itemsFor } from './kingKongItems'
import { useKingKong } from './useKingKong'

interface Blocks {
  /**
   * Stored with the blocks, so that blocks kept after an empty reply still count as those of their
   * own subject.
   */
  subject?: string
  categories: KingKongCategory[]
}

/** What the create-task popup offers, as the properties of `CreateHomeworkPopup`. */
export function useTaskEntries() {
  const identity = useIdentityStore()
  const tools = useKingKong('classTools', getClassTools)
  /** An empty reply leaves the blocks as they were, which may be those of another subject. */
  const blocks = useKingKong('blocks', async (subject): Promise<Blocks> => {
    const categories = await getTemplateBlocks(subject)
    return categories?.length ? { subject, categories } : (blocks.reply.value ?? { categories: [] })
  })
  // An empty subject becomes undefined here just as in the request; otherwise the two would never
  // be equal.
  const isOutdated = computed(
    () => blocks.reply.value?.subject !== (identity.currentIdentity?.subject || undefined),
  )

  const entries = computed(() => {
    const audience = identity.currentIdentity
    const categories = blocks.reply.value?.categories ?? []
    const correctBlock = blockFor(categories, '批改', audience)
    const corrections = inOrder(correctBlock?.funcConfigItems ?? [])
    return {
      correctBlock,
      correctBigItems: corrections.filter((item) => item.isBigTitle),
      correctNormalItems: corrections.filter((item) => !item.isBigTitle),
      quizReportBlock: blockFor(categories, '出题播报', audience),
      classTools: inOrder(itemsFor(tools.reply.value, audience)),
    }
  })

  const isLoading = computed(() => blocks.isAwaited.value || tools.isAwaited.value)

  // Nothing is requested until the caller runs these.
  return { entries, isLoading, isOutdated, loads: [blocks.load, tools.load] }
}
