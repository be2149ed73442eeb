import { apiClient } from '@/api/apiClient'

/** Typed text becomes a picture of an essay sheet; gives its address. */
export const text2Img = (text?: string) =>
  apiClient.post<string>('/user/zw/info/text2Img', { text })

/** One picture for each page of a stored PDF. */
export const file2Img = (fileUrl: string) =>
  apiClient.post<string[]>('/user/zw/info/file2Img', { fileUrl })

/** Cuts a stored picture into its columns, in reading order; none when it has no columns. */
export const requestColumnSplit = (request: { imgUrl: string }) =>
  apiClient.post<string[]>('/user/zw/info/splitByUrl', request)
