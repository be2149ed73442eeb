import { apiClient } from '@/api/apiClient'

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zw/info/text2Img': { body: { text?: string }; reply: string }
    'POST /user/zw/info/file2Img': { body: { fileUrl: string }; reply: string[] }
    'POST /user/zw/info/splitByUrl': { body: { imgUrl: string }; reply: string[] }
  }
}

/** Renders typed text as a picture of an essay sheet; returns its address. */
export const text2Img = (text?: string) => apiClient.post('/user/zw/info/text2Img', { text })

/** One picture for each page of a stored PDF. */
export const file2Img = (fileUrl: string) => apiClient.post('/user/zw/info/file2Img', { fileUrl })

/** Cuts a stored picture into its columns, in reading order; none when it has no columns. */
export const requestColumnSplit = (request: { imgUrl: string }) =>
  apiClient.post('/user/zw/info/splitByUrl', request)
