import type { GeneratedScene } from '@/api/words/scenes'
import { nameOf } from '@/pages/zc/components/useQuestionDraft'
import type { SceneType } from '@/pages/zc/messages'
import { openPage } from '@/platform/pages'

/** Shows generated questions as a sheet. What is changed there leaves these as they are. */
export async function openSceneSheet(
  type: SceneType,
  scenes: GeneratedScene[],
  draftId: string,
  zcId?: string,
) {
  const id = zcId ? `&id=${zcId}` : ''
  const passages = scenes.map(({ text, textMark }) => ({
    text,
    textMark: (textMark ?? []).map((mark) => ({ ...mark })),
  }))
  const sheet = await openPage(
    `/pages/zc/chinese/scene/showPage?type=${type}${id}&of=${nameOf(passages)}&step=${draftId}`,
  )
  sheet.emit('acceptAiSceneListData', { passages, type })
}
