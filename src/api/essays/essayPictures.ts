import { apiClient } from '@/api/apiClient'
import { requireList } from '@/utils/lists/listReplies'

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zw/info/text2Img': { again: 'reads'; body: { text?: string }; reply: string }
    'POST /user/zw/info/file2Img': { again: 'reads'; body: { fileUrl: string }; reply: string[] }
    'POST /user/zw/info/splitByUrl': { again: 'reads'; body: { imgUrl: string }; reply: string[] }
  }
}

/** Renders typed text as a picture of an essay sheet; returns its address. */
export async function text2Img(text?: string): Promise<string> {
  const address = await apiClient.post('/user/zw/info/text2Img', { text })
  if (!address || typeof address !== 'string') throw new Error('The reply has no picture')
  return address
}

/** One picture for each page of a stored PDF. */
export async function file2Img(fileUrl: string): Promise<string[]> {
  const pages = requireList(await apiClient.post('/user/zw/info/file2Img', { fileUrl }))
  if (!pages.length) throw new Error('The reply has no pictures')
  return pages
}

/** Cuts a stored picture into its columns, in reading order; none when it has no columns. */
export const requestColumnSplit = (request: { imgUrl: string }) =>
  apiClient.post('/user/zw/info/splitByUrl', request)
