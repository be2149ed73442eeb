import type { GeneratedScene } from '@/api/words/scenes'
import type { SceneType } from '@/pages/zc/messages'
import { openPage } from '@/platform/pages'

/** Shows generated questions as a sheet. What is changed there leaves these as they are. */
export async function openSceneSheet(type: SceneType, scenes: GeneratedScene[], zcId?: string) {
  const id = zcId ? `&id=${zcId}` : ''
  const sheet = await openPage(`/pages/zc/chinese/scene/showPage?type=${type}${id}`)
  const passages = scenes.map(({ text, textMark }) => ({
    text,
    textMark: (textMark ?? []).map((mark) => ({ ...mark })),
  }))
  sheet.emit('acceptAiSceneListData', { passages, type })
}
