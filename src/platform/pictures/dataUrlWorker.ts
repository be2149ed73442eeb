import { answerCalls } from '@/platform/workerCalls'

/** Only workers have it, and the types of a page lack it. */
declare class FileReaderSync {
  readAsDataURL(file: Blob): string
}

answerCalls<Blob, Blob | undefined>(async (file) => {
  try {
    return new Blob([new FileReaderSync().readAsDataURL(file)])
  } catch {
    // The page tries again, and gets the reason.
    return undefined
  }
})
