import { file2Img } from '@/api/essays/essayPictures'
import { createQueue } from '@/platform/createQueue'

const queue = createQueue()

/** One picture for each page of a stored document. One document at a time, whichever page asks. */
export const convertFileToImages = (fileUrl: string): Promise<string[]> =>
  queue(() => file2Img(fileUrl))
