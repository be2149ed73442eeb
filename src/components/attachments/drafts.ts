import { discardPictures, picturesOf } from '@/utils/pictures/pictureList'

/** Where an editor keeps what isn't uploaded yet. */
export const pictureDraftId = (draftId: string) => `${draftId}_pictures`
export const voiceDraftId = (draftId: string) => `${draftId}_voices`
export const videoDraftId = (draftId: string) => `${draftId}_videos`

/** Of the editor for the reference answers, on a form that has one. */
export const answersDraftId = (draftId: string) => `${draftId}_answers`

const listsOf = (draftId: string) =>
  [pictureDraftId, voiceDraftId, videoDraftId].map((idOf) => idOf(draftId))
const allListsOf = (draftId: string) => [draftId, answersDraftId(draftId)].flatMap(listsOf)

/** What one editor has yet to upload or to hand over. */
export const waitingIn = (draftId: string) => listsOf(draftId).flatMap(picturesOf)

/** Something isn't uploaded yet, and so is missing from the form. */
export const hasPendingAttachments = (draftId: string) =>
  allListsOf(draftId)
    .flatMap(picturesOf)
    .some(({ status }) => status !== 'success')

/** Recordings that aren't uploaded yet: a preview has them, too. */
export const unsentVoices = (draftId: string) =>
  picturesOf(voiceDraftId(draftId)).filter(({ url }) => !url)

/** Call it once the homework is published, or when the teacher does not want its draft. */
export const discardAttachments = (draftId: string) => discardPictures(allListsOf(draftId))
