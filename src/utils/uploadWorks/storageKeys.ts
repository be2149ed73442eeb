import type { UploadWorkItem } from '@/api/essays/essays'
import type { GradingStandard } from '@/api/questions/questions'
import { draftKey } from '@/platform/drafts'
import { userKey } from '@/platform/storage'

/** A work while it is prepared on its card. */
export interface CardWork extends UploadWorkItem {
  /** Typed on the card, to become a picture of the work. Not part of what is submitted. */
  typedText?: string
}

/**
 * The name under which an upload page stores its works. Another one that is open at the same time
 * adds an ending of its own. The camera gets the name in its query.
 */
export const worksName = 'imgList'
export const worksKeyOf = (name: string) => draftKey<CardWork[]>(name)

const cameraEnding = 'Camera'
/** The works of the camera on top of that page; removed once the camera has returned them. */
export const cameraWorksKeyOf = (name: string) => worksKeyOf(name + cameraEnding)
/** The page's name, from its own or from that of its camera. */
export const pageNameOf = (name: string) => name.replace(new RegExp(`${cameraEnding}$`), '')

/** The grading standard of the works under that name. */
export const standardKeyOf = (name: string) =>
  userKey<GradingStandard>(name.replace(worksName, 'questionZw'))

/** Keeps the standard of a new homework there, unless the standard of unsent works is. */
export function keepStandard(standard: GradingStandard) {
  const hasWorks = [worksKeyOf(worksName), cameraWorksKeyOf(worksName)].some((key) => key.get())
  if (!hasWorks) standardKeyOf(worksName).set(standard)
}

/** The grading standard of the last batch that was submitted. */
export const lastStandardKey = userKey<GradingStandard>('questionLink')
