const salutation = /^[^，,。！!？?\s]{1,10}同学[，,]?\s*/

/** A comment may greet the pupil itself; the preview already does. */
export const stripSalutation = (comment?: string | null): string =>
  (comment ?? '').replace(salutation, '')
