import { computed } from 'vue'
import { getClassTools, getTemplateBlocks, type KingKongCategory } from '@/api/home/home'
import { useIdentityStore } from '@/stores/modules/identity'
import { blockFor, inOrder, itemsFor } from './kingKongItems'
import { useKingKong } from './useKingKong'

/** What the create-task popup offers, as the properties of `CreateHomeworkPopup`. */
export function useTaskEntries() {
  const identity = useIdentityStore()
  const tools = useKingKong('classTools', getClassTools)
  const blocks = useKingKong('blocks', async (subject): Promise<KingKongCategory[]> => {
    const loaded = await getTemplateBlocks(subject)
    return loaded?.length ? loaded : (blocks.reply.value ?? [])
  })

  const entries = computed(() => {
    const audience = identity.currentIdentity
    const categories = blocks.reply.value ?? []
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

  return { entries, isLoading, isOutdated: blocks.isOutdated, loads: [blocks.load, tools.load] }
}
