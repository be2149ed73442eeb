import { discardPictures } from '@/utils/pictures/pictureList'

/** Where an editor keeps what isn't uploaded yet. */
export const pictureDraftId = (draftId: string) => `${draftId}_pictures`
export const voiceDraftId = (draftId: string) => `${draftId}_voices`

/** Call it once the homework is published, or when the teacher does not want its draft. */
export const discardAttachments = (draftId: string) =>
  discardPictures([pictureDraftId(draftId), voiceDraftId(draftId)])
