import { file2Img } from '@/api/essays/essayPictures'
import { createQueue } from '@/platform/createQueue'

const queue = createQueue()

/** Converts an uploaded document to one picture per page; one document at a time, app-wide. */
export const convertFileToImages = (fileUrl: string): Promise<string[]> =>
  queue(() => file2Img(fileUrl))
