import { ref } from 'vue'
import { getPublishedComments, publishComments } from '@/api/comments/comments'
import { isNothingFound, isReplyLost } from '@/api/failure'
import { askModal } from '@/platform/dialogs'
import { openPage, relaunch } from '@/platform/pages'
import { userKey } from '@/platform/storage'

/** What was published of a chat, also on an earlier day: once more would reach all families again. */
export function usePublication(chatId: string) {
  const key = userKey<string | undefined>(`publishedComments_${chatId}`)
  /** Empty while nobody knows whether a request has arrived. */
  const publishedId = ref(key.get())
  const remember = (id?: string) => key.set((publishedId.value = id))

  const stored = publishedId.value
  if (stored) {
    getPublishedComments(stored).catch((error) => {
      // She has deleted it since.
      if (isNothingFound(error) && publishedId.value === stored) remember()
    })
  }

  const view = () =>
    publishedId.value
      ? openPage(
          `/pages/agent/class-comment/commentDetails/index?commentId=${publishedId.value}` as const,
        )
      : relaunch('/pages/homework/index')

  /** Resolves to whether the comments were published. */
  async function publish(templateId: string): Promise<boolean> {
    // Another window may have published them meanwhile.
    const before = (publishedId.value = key.get() ?? publishedId.value)
    if (before !== undefined && !(await isWantedAgain())) return false
    remember('')
    try {
      remember(String(await publishComments(chatId, templateId)))
    } catch (error) {
      if (!isReplyLost(error)) remember(before)
      throw error
    }
    return true
  }

  async function isWantedAgain() {
    const answer = await askModal({
      title: publishedId.value ? '评语已经发布' : '评语可能已经发布',
      content: '所有家长会再收到一份评语。',
      confirmText: '先去查看',
      cancelText: publishedId.value ? '再次发布' : '没有找到，再次发布',
    })
    if (answer === 'confirmed') void view()
    return answer === 'refused'
  }

  return { publishedId, view, publish }
}
