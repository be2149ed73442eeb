/*
 * Turns the JSON text that the service reads from a photo into openings numbered from 1 by
 * position, whatever numbers came with them.
 */
import { readPhotoText } from '@/api/questions/assists'
import { PhotoText } from '@/api/questions/photoText'
import type { EssayQuestion } from '@/api/questions/questions'
import { requireList } from '@/utils/lists/listReplies'

export type Openings = NonNullable<EssayQuestion['paragraphBegin']>['paragraphBeginList']

/**
 * An empty reply means no openings; text that isn't a JSON list rejects.
 */
export async function readOpenings(imgUrl: string): Promise<Openings> {
  const text = await readPhotoText(imgUrl, PhotoText.openings)
  if (!text) return []
  return requireList(JSON.parse(text) as Openings).map(({ content }, index) => ({
    paragraphNo: index + 1,
    content: String(content ?? ''),
  }))
}
