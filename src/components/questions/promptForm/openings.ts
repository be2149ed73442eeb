import { readPhotoText } from '@/api/questions/assists'
import { PhotoText } from '@/api/questions/photoText'
import type { EssayQuestion } from '@/api/questions/questions'
import { requireList } from '@/utils/lists/listReplies'

export type Openings = NonNullable<EssayQuestion['paragraphBegin']>['paragraphBeginList']

export async function readOpenings(imgUrl: string): Promise<Openings> {
  const text = await readPhotoText(imgUrl, PhotoText.openings)
  if (!text) return []
  return requireList(JSON.parse(text) as Openings).map(({ content }, index) => ({
    paragraphNo: index + 1,
    content: String(content ?? ''),
  }))
}

/** What was read goes into empty openings first. */
export function withRead(openings: Openings, read: Openings): Openings {
  const left = read.map(({ content }) => content)
  const filled = openings.map(({ content }) => (content.trim() ? content : (left.shift() ?? '')))
  return [...filled, ...left].map((content, index) => ({ paragraphNo: index + 1, content }))
}
