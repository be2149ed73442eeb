import { discardPictures, picturesOf } from '@/utils/pictures/pictureList'

/** Where an editor keeps what isn't uploaded yet. */
export const pictureDraftId = (draftId: string) => `${draftId}_pictures`
export const voiceDraftId = (draftId: string) => `${draftId}_voices`

/** Of the editor for the reference answers, on a form that has one. */
export const answersDraftId = (draftId: string) => `${draftId}_answers`

const listsOf = (draftId: string) =>
  [draftId, answersDraftId(draftId)].flatMap((id) => [pictureDraftId(id), voiceDraftId(id)])

/** Some pictures or recordings aren't uploaded yet, and so are missing from the form. */
export const hasPendingAttachments = (draftId: string) =>
  listsOf(draftId)
    .flatMap(picturesOf)
    .some(({ status }) => status !== 'success')

/** Recordings that aren't uploaded yet: a preview has them, too. */
export const unsentVoices = (draftId: string) =>
  picturesOf(voiceDraftId(draftId)).filter(({ url }) => !url)

/** Call it once the homework is published, or when the teacher does not want its draft. */
export const discardAttachments = (draftId: string) => discardPictures(listsOf(draftId))
